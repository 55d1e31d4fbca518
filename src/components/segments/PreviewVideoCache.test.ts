/*
 * Checks how addresses become file names, when a copy is fetched, kept or deleted, and what a
 * failed transfer leaves behind. A stubbed `fetch` notes each address in `fetched` and replies
 * with what `answer` makes at that moment. The cache folder is emptied before each test, but the
 * maps of the cache module live on, so the tests use different addresses.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { DAY } from '../../core/time'
import { files } from '../../native/files/files'
import {
  ensureCachedPreviewVideoFile as ensure,
  getCachedPreviewVideoPath,
  invalidateCachedPreviewVideoFile as invalidate,
  keepLinkedVideoApart,
} from './PreviewVideoCache'

const fetched: string[] = []
let answer: () => Response

beforeEach(async () => {
  fetched.length = 0
  answer = () => new Response('film')
  await files.remove(files.caches)
  vi.stubGlobal('fetch', async (url: string) => {
    fetched.push(url)
    return answer()
  })
})

const names = async () => (await files.list(files.caches)).map(({ name }) => name)

// Without an ending the name gets `mp4`. For `abc` the hash goes from 5381 to 177670, 5863208 and
// 193485963, which is `3772q3` in base 36; the alphabet overflows 32 bits and wraps.
test.each([
  ['abc', 'preview_video_3772q3.mp4'],
  ['abcdefghijklmnopqrstuvwxyz', 'preview_video_6326t8.mp4'],
])('a video is found under the name that older versions gave it: %s', (address, name) => {
  expect(getCachedPreviewVideoPath(address)).toBe(`${files.caches}/${name}`)
})

test('the query tells two videos apart, unless it only signs the address, and isn’t taken for an ending', () => {
  // The signatures end in `.x`, which would pass for a file ending if the query weren't cut off
  // first.
  const [one, again, other] = ['a&sign=1.x', 'a&sign=2.x', 'b&sign=1.x'].map(key =>
    getCachedPreviewVideoPath(`https://media/film.MOV?key=${key}`),
  )
  expect(one).toMatch(/\.mov$/)
  expect(again).toBe(one)
  expect(other).not.toBe(one)
})

test('whoever asks meanwhile or later gets the same file, fetched once', async () => {
  const paths = await Promise.all([ensure('https://media/1.mp4'), ensure('https://media/1.mp4')])
  // The transfer has left the map by now, so this request has to find the finished file.
  paths.push(await ensure('https://media/1.mp4'))
  expect(new Set(paths).size).toBe(1)
  expect(await files.readText(paths[0])).toBe('film')
  expect(fetched).toHaveLength(1)
})

test.each([
  ['refused', () => new Response('no', { status: 403 })],
  ['cut off', () => new Response('film', { headers: { 'content-length': '99' } })],
])('a transfer that was %s leaves no file, and the next one starts anew', async (_case, broken) => {
  answer = broken
  await expect(ensure('https://media/2.mp4')).rejects.toThrow('下载失败')
  // The list covers the whole folder, so the `.part` file must be gone too.
  expect(await names()).toEqual([])
  answer = () => new Response('film')
  await ensure('https://media/2.mp4')
  expect(await names()).toHaveLength(1)
})

test('a damaged copy is fetched again; files of the phone stay as they are', async () => {
  await ensure('https://media/3.mp4')
  await invalidate('https://media/3.mp4')
  await ensure('https://media/3.mp4')
  expect(fetched).toHaveLength(2)
  await files.write('/phone/own.mp4', 'own')
  await invalidate('/phone/own.mp4')
  expect(await ensure('file:///phone/own.mp4')).toBe('/phone/own.mp4')
  expect(await files.readText('/phone/own.mp4')).toBe('own')
})

test('a link’s film never takes the place of another one whose address gives the same name', async () => {
  // These collide because 65 * 33 + 98 and 66 * 33 + 65 are both 2243.
  const [theirs, hers] = ['https://media/Ab.mp4', 'https://media/BA.mp4'] as const
  expect(getCachedPreviewVideoPath(theirs)).toBe(getCachedPreviewVideoPath(hers))
  keepLinkedVideoApart(theirs)
  // Each film consists of the address just requested, so its text tells whose it is.
  answer = () => new Response(fetched.at(-1))
  await ensure(theirs)
  expect(await files.readText(await ensure(hers))).toBe(hers)
  expect(await files.readText(await ensure(theirs))).toBe(theirs)
})

test('the videos that were looked at last have room', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + DAY })
  const { list } = files
  // Pretends a large size: real files would fill the test's memory.
  vi.spyOn(files, 'list').mockImplementation(async folder =>
    (await list(folder)).map(file => ({ ...file, size: 100_000_000 })),
  )
  // Four copies of 100 MB exceed the 300 MB. The second request renews `a`, which leaves `b` as
  // the oldest; the clock step keeps the times distinct.
  for (const name of ['a', 'b', 'c', 'a', 'd']) {
    vi.advanceTimersByTime(1)
    await ensure(`https://media/${name}.mp4`)
  }
  const kept = ['a', 'c', 'd'].map(name => getCachedPreviewVideoPath(`https://media/${name}.mp4`))
  // Old copies are deleted in the background, after `ensure` has returned.
  await vi.waitFor(async () =>
    expect((await names()).map(name => `${files.caches}/${name}`).sort()).toEqual(kept.sort()),
  )
})

test('a film without an end is given up before it fills the phone', async () => {
  const endless: typeof files.download = async (_url, _path, { signal, onProgress } = {}) => {
    // Ends only when the cache aborts, at 400 MB, the first step above its limit.
    for (let written = 0; !signal?.aborted; written += 100_000_000) onProgress?.(written, -1)
    throw signal.reason
  }
  vi.spyOn(files, 'download').mockImplementation(endless)
  await expect(ensure('https://media/endless.mp4')).rejects.toThrow('下载失败')
})
