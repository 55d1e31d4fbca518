import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { files } from '../../../native/files/files'
import { mediaHost } from '../../../native/media/mediaHost'
import { clearUserData } from '../../../services/account/clearUserData'
import { AssetLoader, CHAT_ASSET_DIR, VIDEO } from './AssetLoader'

let asked: string[]
let answer: () => Promise<Response> | Response
let loader: AssetLoader

beforeEach(() => {
  loader = new AssetLoader()
  asked = []
  answer = () => new Response('medium')
  vi.stubGlobal('fetch', async (url: string, { signal }: RequestInit) => {
    asked.push(url)
    const response = await answer()
    signal?.throwIfAborted()
    return response
  })
})
afterEach(() => files.remove(CHAT_ASSET_DIR))

const stored = async () => (await files.list(CHAT_ASSET_DIR)).map(({ name }) => name)

test('a medium is downloaded once, also when two ask at the same time', async () => {
  const load = () => loader.loadAssetToCache('https://media/挥手.MP4?sign=1', 'a/b+c==', { cacheExt: VIDEO })
  const address = `file://${CHAT_ASSET_DIR}/a_b-c==.mp4`
  expect(await Promise.all([load(), load()])).toEqual([address, address])
  expect(await load()).toBe(address)
  expect(asked).toEqual(['https://media/挥手.MP4?sign=1'])
  expect(await stored()).toEqual(['a_b-c==.mp4'])
})

test('a download that ended with the app leaves no file behind', async () => {
  for (const name of ['3.tmp.1.png', '2.mp4']) await files.write(`${CHAT_ASSET_DIR}/${name}`, 'half')
  await new AssetLoader().loadAssetToCache('https://media/1.png', '1')
  expect((await stored()).sort()).toEqual(['1', '2.mp4'])
})

test('what goes with somebody who signs out is loaded anew for whoever comes next', async () => {
  const load = () => loader.loadAssetToCache('https://media/1.png', '1')
  await load()
  const forgotten = clearUserData('7')
  const address = await load()
  await forgotten
  expect(await files.readText(address!)).toBe('medium')
})

test('what failed twice is loaded again after a lost connection', async () => {
  answer = () => new Response('', { status: 503 })
  const load = () => loader.loadAssetToCache('https://media/2.png', '2')
  for (const _ of [1, 2, 3]) expect(await load()).toBeUndefined()
  expect(asked).toHaveLength(2)
  answer = () => new Response('medium')
  loader.retryMissing()
  expect(await load()).toBeDefined()
})

test.each([
  ['a refused download', 'https://media/1.png', () => new Response('no', { status: 403 })],
  ['an empty download', 'https://media/1.png', () => new Response('')],
  ['an encrypted medium on a host that cannot decrypt', 'https://media/1.enc', () => new Response('secret')],
])('%s gives nothing and leaves nothing', async (_case, url, response) => {
  answer = response
  expect(await loader.loadAssetToCache(url, '1')).toBeUndefined()
  expect(await stored()).toEqual([])
})

test('an encrypted medium is decrypted before it counts', async () => {
  const decrypted = `${CHAT_ASSET_DIR}/plain`
  const decrypt = vi.fn(async (_path: string) => {
    await files.write(decrypted, 'readable')
    return decrypted
  })
  vi.spyOn(mediaHost, 'decryptEncFile', 'get').mockReturnValue(decrypt)
  const address = await loader.loadAssetToCache('https://media/1.enc?x=.png', '1', { cacheExt: VIDEO })
  expect(decrypt.mock.lastCall?.[0]).toMatch(/\/1\.tmp\.\d+\.enc$/)
  expect(await files.readText(address!)).toBe('readable')
  expect(await stored()).toEqual(['1.mp4'])
})

test('a role that leaves takes its downloads along; the next one loads anew', async () => {
  const late = Promise.withResolvers<Response>()
  answer = () => late.promise
  const old = loader.loadAssetToCache('https://media/1.png', '1')
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  loader.abortActiveDownloads()
  answer = () => new Response('new')
  const next = loader.loadAssetToCache('https://media/1.png', '1')
  late.resolve(new Response('old'))
  expect(await old).toBeUndefined()
  expect(await files.readText((await next)!)).toBe('new')
  expect(await stored()).toEqual(['1'])
})

test('only chat media are deleted', async () => {
  const photo = `${files.documents}/photo.jpg`
  await files.write(photo, 'mine')
  await loader.safeUnlink(`file://${photo}`)
  expect(await files.readText(photo)).toBe('mine')
})
