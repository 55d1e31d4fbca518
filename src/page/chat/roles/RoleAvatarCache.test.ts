import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MINUTE } from '../../../core/time'
import { files } from '../../../native/files/files'
import { clearUserData } from '../../../services/account/clearUserData'
import { avatarKey } from './avatarKey'
import { AvatarCache } from './RoleAvatarCache'

const folder = `${files.caches}/role_avatar_cache`
const url = 'https://media/a.png?x-oss-process=w_100&Expires=1&Signature=x'
let asked: string[]
let answer: (url: string) => Response

beforeEach(() => {
  asked = []
  answer = () => new Response('picture')
  vi.stubGlobal('fetch', async (address: string) => {
    asked.push(address)
    return answer(address)
  })
})
afterEach(() => files.remove(folder))

test.each([
  ['a new signature', 'https://media/a.png?x-oss-process=w_100&Expires=2&Signature=y&OSSAccessKeyId=z', true],
  [
    'other order, an encoded name and a fragment',
    'https://media/a.png?x%2Dtos%2Ddate=1&x-oss-process=w_100#top',
    true,
  ],
  ['another size', 'https://media/a.png?x-oss-process=w_200&Expires=1', false],
  ['another picture', 'https://media/b.png?x-oss-process=w_100', false],
])('%s: the same file? %s', (_case, other, isSame) => {
  expect(avatarKey(other) === avatarKey(url)).toBe(isSame)
})

test('names stay what they were: files of older versions are found', () => {
  expect(avatarKey('abc')).toBe('avatar_7aigaz_3772q3.img')
})

test('a picture is loaded once for all, and is there at the next start', async () => {
  const cache = new AvatarCache()
  const heard = vi.fn()
  cache.subscribe(7, heard)
  const file = `file://${folder}/${avatarKey(url)}`
  expect(await Promise.all([cache.ensureCached(7, url), cache.ensureCached(8, url)])).toEqual([file, file])
  expect(asked).toEqual([url])
  expect(heard).toHaveBeenCalledTimes(1)
  expect(cache.getCachedUriSync(url)).toBe(file)

  const next = new AvatarCache()
  expect(next.getCachedUriSync(url)).toBe('')
  expect(await next.getCachedUri(url)).toBe(file)
  await files.remove(folder)
  expect(await next.ensureCached(7, url)).toBe(file)
  expect(asked).toHaveLength(2)
})

test('an expired signature does not keep a valid one from loading', async () => {
  const cache = new AvatarCache()
  answer = address => new Response('picture', { status: address === url ? 403 : 200 })
  const valid = url.replace('Expires=1', 'Expires=2')
  const files = await Promise.all([cache.ensureCached(7, url), cache.ensureCached(7, valid)])
  expect(files).toEqual(['', expect.stringContaining('avatar_')])
})

test('fifty pictures stay, those used last', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const cache = new AvatarCache()
  const picture = (number: number) => `https://media/${number}.png`
  for (let number = 0; number <= 50; number++) {
    vi.advanceTimersByTime(1)
    await cache.ensureCached(7, picture(number))
    cache.getCachedUriSync(picture(0))
  }
  expect(await files.list(folder)).toHaveLength(50)
  expect(cache.getCachedUriSync(picture(0))).not.toBe('')
  expect(cache.getCachedUriSync(picture(1))).toBe('')
})

test('who has hundreds of roles loads the pictures of the first fifty, once', async () => {
  const cache = new AvatarCache()
  const roles = Array.from({ length: 300 }, (_, roleId) => ({
    roleId,
    avatarImageUrl: `https://media/${roleId}.png`,
  }))
  await cache.prefetchRoles(roles)
  await cache.prefetchRoles(roles)
  expect(asked).toHaveLength(50)
})

test('a damaged picture goes; a file of the user’s never', async () => {
  const cache = new AvatarCache()
  const file = await cache.ensureCached(7, url)
  const photo = `${files.documents}/photo.jpg`
  await files.write(photo, 'mine')
  expect(await cache.invalidateCachedFile(`file://${photo}`, `file://${photo}`)).toBe(false)
  expect(await cache.invalidateCachedFile('', `${folder}/../../documents/photo.jpg`)).toBe(false)
  expect(await files.readText(photo)).toBe('mine')
  expect(await cache.invalidateCachedFile(url, file)).toBe(true)
  expect(await files.list(folder)).toEqual([])
})

test('a picture that goes with somebody who signs out is loaded anew', async () => {
  vi.useFakeTimers()
  const cache = new AvatarCache()
  await cache.ensureCached(7, url)
  void clearUserData('7')
  const file = await cache.ensureCached(7, url)
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(await files.readText(file)).toBe('picture')
})
