import type { DownloadTaskOptions } from 'expo-file-system'
import { expect, test, vi } from 'vitest'
// The importer is in `simulator/`, so these are the phone's own files and not their replacement.
import { files } from '../../../src/native/files/files'

const { disk, asked } = vi.hoisted(() => ({ disk: new Set<string>(), asked: [] as string[] }))
const MB = 1024 * 1024
/** Free space after 36 of a film's 40 MB have arrived. */
vi.mock('./freeSpace', () => ({ freeSpace: () => 44 * MB }))
vi.mock('expo-file-system', () => {
  class File {
    readonly uri: string
    readonly parentDirectory = { create() {} }

    constructor(uri: string) {
      this.uri = uri
    }

    get exists() {
      return disk.has(this.uri)
    }

    delete = () => disk.delete(this.uri)

    /** Like Android's, a download that is cancelled between two reads never settles. */
    static createDownloadTask = (url: string, { uri }: File, { onProgress }: DownloadTaskOptions) => {
      asked.push(url)
      disk.add(uri)
      onProgress?.({ bytesWritten: 36 * MB, totalBytes: 40 * MB })
      const lost = async () => Promise.reject(new Error('The network connection was lost'))
      return { downloadAsync: url.endsWith('lost') ? lost : () => new Promise(() => {}) }
    }
  }
  const folder = { uri: 'file:///caches/' }
  return { File, Paths: { cache: folder, document: folder } }
})

test('a download that was stopped ends at once and leaves no file, whether or not the phone answers', async () => {
  const stop = new AbortController()
  const loading = files.download('https://a.example/a clip.mp4', '/caches/clip.mp4', { signal: stop.signal })
  expect([...disk]).toEqual(['file:///caches/clip.mp4'])
  stop.abort()
  await expect(loading).rejects.toThrow()
  expect([...disk]).toEqual([])
  expect(asked).toEqual(['https://a.example/a%20clip.mp4'])
})

test('who loses the line near the end of a film isn’t told that the storage is full', async () => {
  await expect(files.download('https://a.example/lost', '/caches/lost')).rejects.toThrow('was lost')
})
