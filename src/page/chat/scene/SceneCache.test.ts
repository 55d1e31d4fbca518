import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { files } from '../../../native/files/files'
import { storage } from '../../../native/files/storage'
import { mediaHost } from '../../../native/media/mediaHost'
import { CHAT_ASSET_DIR } from '../clips/AssetLoader'
import {
  type CompleteScene,
  roleSceneCacheKey,
  SceneCache,
  type SceneScope,
  sceneCacheKey,
} from './SceneCache'

const scope: SceneScope = ['global', 'https://api', 'user:1']
const file = (name: string) => `file://${CHAT_ASSET_DIR}/${name}`
const calmAnim = { anim: 'https://media/calm.mp4', animMD5: 'calm' }

const sceneOf = (roleId: number, over: Partial<CompleteScene> = {}): CompleteScene => ({
  ownerId: 1,
  roles: [{ roleId, roleStatus: 1 }],
  storyboard: { sceneReceipt: `scene of ${roleId}`, data: { roleId } },
  background: file('back'),
  calm: { calmAnim, localUrl: file('calm.mp4') },
  ...over,
})

let cache: SceneCache
const save = (scene: CompleteScene, isWanted = () => true) => cache.save(scope, scene, isWanted)

beforeEach(async () => {
  cache = new SceneCache()
  for (const name of ['back', 'calm.mp4', 'cg.mp4']) await files.write(`${CHAT_ASSET_DIR}/${name}`, name)
})
afterEach(() => files.remove(CHAT_ASSET_DIR))

test('a start gets the last scene of all, a switch the last of its role', async () => {
  await save(sceneOf(7))
  await save(sceneOf(8))
  expect(await cache.read(scope)).toEqual(sceneOf(8))
  expect(await cache.read(scope, '7')).toEqual(sceneOf(7))
  expect(await cache.read(scope, 9)).toBeUndefined()
  expect(await cache.read(['global', 'https://api', 'guest'])).toBeUndefined()
})

test.each([
  { name: 'talks to many roles', owned: 1 },
  { name: 'owns hundreds', owned: 600 },
])('who $name fills no store: the last scenes are kept, as many as fit in', async ({ owned }) => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const address = `https://media/portrait.webp?signature=${'x'.repeat(500)}`
  const roles = Array.from({ length: owned }, (_, index) => ({
    roleId: index + 1,
    roleStatus: 1,
    appImageUrl: address,
  }))
  const description = 'x'.repeat(150_000)
  for (let role = 1; role <= 25; role++) {
    vi.setSystemTime(role)
    const storyboard = { roleList: roles, data: { roleId: role, description } }
    await save(sceneOf(role, { roles: [{ roleId: role, roleStatus: 1 }, ...roles], storyboard }))
    if (role === 12) cache = new SceneCache()
  }
  vi.useRealTimers()
  await storage.setItem('user_info_cache_key3', '{}')
  const scenes = await Promise.all([1, 10, 20, 25].map(role => cache.read(scope, role)))
  expect(scenes.map(scene => scene !== undefined)).toEqual([false, false, true, true])
  expect((await cache.read(scope))?.roles).toHaveLength(owned + 1)
})

test('a scene that an earlier version has stored is shown, with all roles', async () => {
  const roles = [7, 8].map(roleId => ({ roleId, roleStatus: 1 }))
  const text = `{"version":1,"ownerId":1,"roles":[{"roleId":7,"roleStatus":1},{"roleId":8,"roleStatus":1}],"storyboard":{"sceneReceipt":"scene of 7","roleList":[{"roleId":7},{"roleId":8}],"data":{"roleId":7}},"background":"back","calm":{"file":"calm.mp4","animation":{"anim":"https://media/calm.mp4","animMD5":"calm"}},"cg":null}`
  for (const key of [sceneCacheKey(scope), roleSceneCacheKey(scope, 7)]) await storage.setItem(key, text)
  const old = sceneOf(7, { roles, storyboard: JSON.parse(text).storyboard })
  expect(await cache.read(scope)).toEqual(old)
  expect(await cache.read(scope, 7)).toEqual(old)
})

test.each([
  ['its media are not on the phone', { calm: { calmAnim, localUrl: 'https://media/calm.mp4' } }],
  ['a file has gone meanwhile', { calm: { calmAnim, localUrl: file('gone.mp4') } }],
  [
    'its background was shown from afar',
    {
      background: 'https://media/back',
      storyboard: { data: { roleId: 7, backgroundDetail: { background: 'https://media/back' } } },
    },
  ],
  [
    'its cut-scene is missing',
    { storyboard: { data: { roleId: 7, cgDetails: [{ anim: 'https://media/cg' }] } } },
  ],
  ['nobody knows the roles', { roles: [] }],
])('a scene is not stored when %s', async (_case, over: Partial<CompleteScene>) => {
  expect(await save(sceneOf(7, over))).toBe(false)
  expect(await storage.getAllKeys()).toEqual([])
})

test('a stored scene is not given back once its role has expired or a file is gone', async () => {
  await save(sceneOf(7, { roles: [{ roleId: 7, roleStatus: 2 }] }))
  expect(await cache.read(scope)).toBeUndefined()
  await save(sceneOf(7))
  await files.remove(`${CHAT_ASSET_DIR}/back`)
  expect(await cache.read(scope)).toBeUndefined()
})

test('a damaged clip spoils the start, but a switch does not wait to find out', async () => {
  await save(sceneOf(7))
  vi.spyOn(mediaHost, 'isLocalVideoPlayable').mockResolvedValue(false)
  expect(await cache.read(scope)).toBeUndefined()
  expect(await cache.read(scope, 7)).toEqual(sceneOf(7))
})

test('a scene that is outdated between its two writes stays the role’s alone, and removing comes after', async () => {
  let asked = 0
  expect(await save(sceneOf(7), () => ++asked < 3)).toBe(false)
  expect(await storage.getAllKeys()).toEqual([roleSceneCacheKey(scope, 7)])
  void save(sceneOf(7))
  await cache.remove(scope, 7)
  expect(await storage.getItem(sceneCacheKey(scope))).toBeNull()
  expect(await storage.getAllKeys()).toEqual([])
})
