import { expect, test, vi } from 'vitest'
// The importer is in `simulator/`, so these are the phone's own files and not their replacement.
import { files } from '../../../src/native/files/files'

const { disk, asked } = vi.hoisted(() => ({ disk: new Set<string>(), asked: [] as string[] }))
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
    static createDownloadTask = (url: string, { uri }: File) => {
      asked.push(url)
      disk.add(uri)
      return { downloadAsync: () => new Promise(() => {}) }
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
