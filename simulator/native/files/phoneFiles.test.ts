import type { DownloadTaskOptions } from 'expo-file-system'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
// The importer is in `simulator/`, so these are the phone's own files and not their replacement.
import { files } from '../../../src/native/files/files'
import { STORAGE_IS_FULL } from '../../../src/native/files/StorageFullError'

const { disk, asked, phone } = vi.hoisted(() => ({
  disk: new Set<string>(),
  asked: [] as string[],
  /** `free` is the space when a film is lost of whose 40 MB 36 have arrived. */
  phone: { free: 44, total: 0, hasTemporaryFile: false, beginning: '' },
}))
const MB = 1024 * 1024
vi.mock('./freeSpace', () => ({ freeSpace: () => phone.free * MB }))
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

    get size() {
      if (!this.exists) throw new Error('There is no such file')
      return 36 * MB
    }

    delete = () => disk.delete(this.uri)

    /** Like Android's, a download that is cancelled between two reads never settles. */
    static createDownloadTask = (url: string, { uri }: File, { onProgress }: DownloadTaskOptions) => {
      asked.push(url)
      if (!phone.hasTemporaryFile) disk.add(uri)
      onProgress?.({ bytesWritten: 36 * MB, totalBytes: phone.total })
      const lost = async () => Promise.reject(new Error('The network connection was lost'))
      const ends: Record<string, () => Promise<unknown>> = { lost, whole: async () => uri }
      return { downloadAsync: ends[url.split('/').pop()!] ?? (() => new Promise(() => {})) }
    }

    open = () => ({ readBytes: async () => new TextEncoder().encode(phone.beginning), close() {} })
  }
  const folder = { uri: 'file:///caches/' }
  return { File, FileMode: {}, Paths: { cache: folder, document: folder } }
})

beforeEach(() => disk.clear())

test('a download that was stopped ends at once and leaves no file, whether or not the phone answers', async () => {
  const stop = new AbortController()
  const loading = files.download('https://a.example/a clip.mp4', '/caches/clip.mp4', { signal: stop.signal })
  expect([...disk]).toEqual(['file:///caches/clip.mp4'])
  stop.abort()
  await expect(loading).rejects.toThrow()
  expect([...disk]).toEqual([])
  expect(asked.at(-1)).toBe('https://a.example/a%20clip.mp4')
})

test.each([
  ['the line is lost near the end', { free: 44, total: 40 * MB }, 'was lost'],
  ['the storage is full', { free: 8, total: 40 * MB }, STORAGE_IS_FULL],
  ['the storage is full, and the size unknown', { free: 8, total: -1 }, STORAGE_IS_FULL],
  ['an iPhone’s storage is full', { free: 44, total: 40 * MB, hasTemporaryFile: true }, STORAGE_IS_FULL],
])('a film that can’t be downloaded tells why: %s', async (_case, now, reason) => {
  const before = { ...phone }
  onTestFinished(() => void Object.assign(phone, before))
  Object.assign(phone, now)
  await expect(files.download('https://a.example/lost', '/caches/lost')).rejects.toThrow(reason)
})

test.each([
  ['a sign-in page is no clip', '\ufeff\r\n<HTML lang="en"><body>Sign in', false],
  ['nor is a script that leads to one', '<script>location="http://hotel.example/"</script>', false],
  ['a drawn picture is one', '<!DOCTYPE svg PUBLIC "-//W3C//DTD SVG 1.1//EN"><svg>', true],
])('%s', async (_case, beginning, isKept) => {
  phone.beginning = beginning
  const loaded = files.download('https://a.example/whole', '/caches/whole').then(
    () => true,
    () => false,
  )
  expect([await loaded, disk.has('file:///caches/whole')]).toEqual([isKept, isKept])
})
