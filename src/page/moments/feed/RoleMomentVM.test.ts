import { configure, reaction } from 'mobx'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '../../../core/AppEvents'
import { HOUR, MINUTE, SECOND } from '../../../core/time'
import { storage } from '../../../native/files/storage'
import { network } from '../../../native/network'
import { nativeToast } from '../../../native/toast'
import { UserCenter } from '../../../services/account/UserCenter'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { PropTypes } from '../../../services/props/PropTypes'
import { noteChange } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer, Refusal } from '../../../services/requests/ApiResponse'
import { ResponseCode } from '../../../services/requests/ResponseCode'
import type { Moment } from './Moment'
import { RoleMomentVM } from './RoleMomentVM'

configure({ enforceActions: 'always' })
DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })

/**
 * The fake server's moments, newest first, and its latency in milliseconds. A page begins with the record that is asked
 * for.
 */
let posts: Moment[]
let latency: number
let asked: number
/** Whether the role posts by itself. */
let isPilot: boolean
const post = (id: number): Moment => ({
  id,
  libraryId: id,
  type: 2,
  currentLevel: 2,
  items: [{ url: `${id}-1.webp` }, { url: `${id}-2.webp` }],
})
const film = (id: number): Moment => ({
  ...post(id),
  currentLevel: 3,
  items: [{ url: `${id}-1.webp`, videoUrl: `${id}.mp4` }],
})

beforeEach(() => {
  vi.useFakeTimers()
  posts = [3, 2, 1].map(post)
  latency = 0
  asked = 0
  isPilot = true
  vi.spyOn(ApiClient, 'query').mockImplementation(async (url, params = {}) => {
    const { lastId, libraryId } = params as { lastId?: number; libraryId?: number }
    if (url.endsWith('deleteMoment')) posts = posts.filter(({ id }) => id !== libraryId)
    if (!url.endsWith('timelineV2')) return { code: 0, data: { enabled: isPilot } as never }
    const first = Math.max(
      0,
      posts.findIndex(({ id }) => id === lastId),
    )
    const momentList = posts.slice(first, first + 10)
    asked++
    await new Promise(resolve => setTimeout(resolve, latency))
    return { code: 0, data: { momentList } as never }
  })
})

async function open() {
  const vm = new RoleMomentVM({ roleId: '1', toySn: 'phone' }, () => {})
  const end = vm.start()
  vm.appeared()
  await vi.advanceTimersByTimeAsync(0)
  return { vm, end }
}

test.each<[what: string, posts: () => Moment[], seen: object]>([
  ['a new moment', () => [post(4), ...posts], { momentId: 2, uri: '2-2.webp' }],
  ['a film above', () => [film(3), post(2), post(1)], { momentId: 2, uri: '2-2.webp' }],
  [
    'pictures above',
    () => [{ ...post(3), items: [1, 2, 3].map(url => ({ url: `${url}` })) }, post(2)],
    { uri: '2-2.webp' },
  ],
  ['another id', () => [post(3), { ...post(2), id: 20 }, post(1)], { momentId: 20, uri: '2-2.webp' }],
  [
    'its own film',
    () => [post(3), film(2), post(1)],
    { momentId: 2, uploadUri: '2.mp4', supportType: 'video' },
  ],
])(
  'the open viewer stays at the picture that people look at, or what became of it: %s',
  async (_what, next, seen) => {
    const { vm, end } = await open()
    vm.openMedia(vm.lists.find(2)!, 1)
    const { length } = vm.medias
    posts = next()
    await vi.advanceTimersByTimeAsync(MINUTE)
    expect(vm.lists.moments.rows).toEqual(expect.arrayContaining(posts))
    expect(vm.medias).toHaveLength(length)
    expect(vm.medias[vm.preview!.curIndex]).toMatchObject(seen)
    end()
  },
)

test('who opened the feed offline reads the diary, and what the role does daily, once the phone is online', async () => {
  const answer = vi.mocked(ApiClient.query).getMockImplementation()!
  vi.mocked(ApiClient.query).mockImplementation(async () => {
    throw new NoAnswer()
  })
  const watch = vi.spyOn(network, 'watch')
  const { vm, end } = await open()
  expect(vm).toMatchObject({ isDiaryLocked: true, living: { banner: { isOwned: false } } })
  vi.mocked(ApiClient.query).mockImplementation(async (url, params) => {
    const roleId = '1'
    const data = {
      '/api/user/index': { roleList: [{ roleId, likingDegree: { currentLevel: 10 } }] },
      '/api/badge/userProp/queryMyPropList': { rolePropGroups: [{ roleId, propList: [{ propType: 6 }] }] },
    }[url]
    return data ? { code: 0, data: data as never } : answer(url, params)
  })
  const reconnect = async () => {
    for (const isConnected of [false, true])
      for (const [tell] of watch.mock.calls) tell({ isConnected } as never)
    await vi.advanceTimersByTimeAsync(0)
  }
  await reconnect()
  expect(vm).toMatchObject({ isDiaryLocked: false, living: { banner: { isOwned: true } } })
  vi.mocked(ApiClient.query).mockClear()
  await reconnect()
  expect(ApiClient.query).not.toHaveBeenCalled()
  end()
})

test.each([
  ['deleted and changed by another phone', [3, 2, 1].map(post), [post(3), film(1)]],
  ['the first ones', [], [post(2), post(1)]],
])('moments appear as soon as the user returns: %s', async (_which, before, after) => {
  isPilot = false
  posts = before
  const { vm, end } = await open()
  appEvents.emit('APP_STATE_CHANGE', 'background')
  await vi.advanceTimersByTimeAsync(HOUR)
  posts = after
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await vi.advanceTimersByTimeAsync(SECOND)
  expect(vm.lists.moments.rows).toEqual(posts)
  end()
})

test.each([
  ['has never loaded: the return tells it once', false, 1],
  ['is known to be empty: nothing moves', true, 0],
])('servers stay busy after the user returns, and the feed %s', async (_which, isLoaded, times) => {
  posts = []
  const busy = async () =>
    Promise.reject(new NoAnswer({ code: ResponseCode.UNREADABLE, data: {}, message: 'busy' }))
  if (!isLoaded) vi.mocked(ApiClient.query).mockImplementation(busy)
  const { vm, end } = await open()
  vi.mocked(ApiClient.query).mockImplementation(busy)
  appEvents.emit('APP_STATE_CHANGE', 'background')
  await vi.advanceTimersByTimeAsync(MINUTE)
  const told = vi.spyOn(nativeToast, 'show').mockClear()
  const spun = vi.fn()
  onTestFinished(
    reaction(
      () => vm.lists.moments.loading === 'first',
      isShown => isShown && spun(),
    ),
  )
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await vi.advanceTimersByTimeAsync(5 * MINUTE)
  expect([told, spun].map(({ mock }) => mock.calls.length)).toEqual([times, times])
  end()
})

test('a picture that was paid for appears below the first ten, too, and then nothing more is asked', async () => {
  isPilot = false
  const words: Moment = { ...post(1), currentLevel: 1, items: [] }
  posts = [...Array.from({ length: 14 }, (_, index) => post(15 - index)), words]
  const { vm, end } = await open()
  void vm.lists.moments.loadMore()
  await vi.advanceTimersByTimeAsync(1)
  vm.upgradeOrdered(words)
  posts = [...posts.slice(0, -1), post(1)]
  await vi.advanceTimersByTimeAsync(MINUTE / 2)
  expect(vm.lists.moments.rows).toEqual(posts)
  asked = 0
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(asked).toBe(0)
  end()
})

test('a picture that was paid for appears, though the next answer is from a server that is behind', async () => {
  isPilot = false
  const words: Moment = { ...post(1), currentLevel: 1, items: [] }
  posts = [words]
  const { vm, end } = await open()
  onTestFinished(end)
  await vi.advanceTimersByTimeAsync(19 * SECOND)
  vm.upgradeOrdered(words)
  await vi.advanceTimersByTimeAsync(2 * SECOND)
  posts = [post(1)]
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(vm.lists.moments.rows).toEqual(posts)
})

test.each([
  ['while the feed is open', false],
  ['with the return to the app', true],
])('moments that come %s are read, and none is left out', async (_when, isReturn) => {
  const { vm, end } = await open()
  if (isReturn) appEvents.emit('APP_STATE_CHANGE', 'background')
  posts = Array.from({ length: 25 }, (_, index) => post(25 - index))
  if (isReturn) appEvents.emit('APP_STATE_CHANGE', 'active')
  await vi.advanceTimersByTimeAsync(MINUTE / 2)
  expect(vm.lists.moments.rows).toEqual(posts)
  expect(await storage.getItem(`moment_last_id_${UserCenter.userId()}_1`)).toBe('25')
  end()
})

test.each([
  ['an answer from before', 20 * SECOND],
  ['a server that is behind', 18.5 * SECOND],
])('a deleted moment doesn’t return with %s', async (_which, at) => {
  const { vm, end } = await open()
  onTestFinished(end)
  const before = posts
  latency = SECOND
  await vi.advanceTimersByTimeAsync(at)
  vm.askToDelete(vm.lists.find(3))
  vm.alert.onAlertConfirm()
  await vi.advanceTimersByTimeAsync(SECOND)
  posts = before
  await vi.advanceTimersByTimeAsync(2 * SECOND)
  posts = before.slice(1)
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(vm.lists.moments.rows.map(({ id }) => id)).toEqual([2, 1])
})

test('a moment is gone though the answer to its deletion was lost', async () => {
  const answer = vi.mocked(ApiClient.query).getMockImplementation()!
  vi.mocked(ApiClient.query).mockImplementation(async (url, params) => {
    const reply = await answer(url, params)
    if (url.endsWith('deleteMoment')) throw new NoAnswer()
    return reply
  })
  const { vm, end } = await open()
  const heard = vi.fn()
  onTestFinished(appEvents.on('MOMENT_DELETED', heard))
  vm.openMedia(vm.lists.find(3)!, 0)
  vm.askToDelete(vm.lists.find(3))
  vm.alert.onAlertConfirm()
  await vi.advanceTimersByTimeAsync(SECOND)
  expect([vm.lists.moments.rows.map(({ id }) => id), vm.preview]).toEqual([[2, 1], undefined])
  expect(heard).toHaveBeenCalledWith(expect.objectContaining({ libraryId: 3 }))
  end()
})

test('who had a moment made anew that is gone by now reads the time line to its end, and no further', async () => {
  const { vm, end } = await open()
  latency = 10
  asked = 0
  posts = [post(3), post(1)]
  const reread = vm.reread(['2'])
  await vi.advanceTimersByTimeAsync(SECOND)
  expect(asked).toBe(2)
  await reread
  end()
})

test('a moment that was made anew shows its new pictures, though the first answer is from a server that is behind', async () => {
  isPilot = false
  const { vm, end } = await open()
  onTestFinished(end)
  noteChange()
  const reread = vm.reread(['2'])
  await vi.advanceTimersByTimeAsync(0)
  await reread
  posts = [post(3), { ...post(2), items: [{ url: 'new.webp' }] }, post(1)]
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(vm.lists.moments.rows).toEqual(posts)
})

test('who comes back after hours can open everything, though its addresses have ended', async () => {
  const signed = () => {
    const url = `https://media/1.webp?Expires=${(Date.now() + HOUR) / SECOND}`
    return [{ ...post(1), items: [{ url }] }]
  }
  isPilot = false
  posts = signed()
  const { vm, end } = await open()
  vm.disappeared()
  await vi.advanceTimersByTimeAsync(2 * HOUR)
  posts = signed()
  asked = 0
  vm.appeared()
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect([vm.lists.moments.rows, asked]).toEqual([posts, 1])
  end()
})

test('on a slow line the first answer tells who has just bought that a role posts daily', async () => {
  const { vm, end } = await open()
  onTestFinished(end)
  const propList = [{ propType: PropTypes.DYNAMIC_LIFE }]
  vi.mocked(ApiClient.query).mockImplementation(async () => {
    await new Promise(resolve => setTimeout(resolve, 4 * SECOND))
    return { code: 0, data: { rolePropGroups: [{ roleId: 1, propList }] } as never }
  })
  appEvents.emit('DYNAMIC_LIFE_PROP_BUY_SUCCESS')
  await vi.advanceTimersByTimeAsync(4 * SECOND)
  expect(vm.living.banner).toMatchObject({ isOwned: true })
})

test('who buys daily moments as the line breaks reads so above them once the phone is online', async () => {
  const watch = vi.spyOn(network, 'watch')
  const { vm, end } = await open()
  onTestFinished(end)
  vi.mocked(ApiClient.query).mockRejectedValue(new NoAnswer())
  appEvents.emit('DYNAMIC_LIFE_PROP_BUY_SUCCESS')
  await vi.advanceTimersByTimeAsync(10 * SECOND)
  const propList = [{ propType: PropTypes.DYNAMIC_LIFE }]
  const data = { rolePropGroups: [{ roleId: 1, propList }] } as never
  vi.mocked(ApiClient.query).mockResolvedValue({ code: 0, data })
  for (const isConnected of [false, true])
    for (const [tell] of watch.mock.calls) tell({ isConnected } as never)
  await vi.advanceTimersByTimeAsync(SECOND)
  expect(vm.living.banner).toMatchObject({ isOwned: true })
})

test('a refused line about daily moments isn’t asked for at every return', async () => {
  vi.mocked(ApiClient.query).mockRejectedValue(new Refusal({ code: 4004 }))
  const { end } = await open()
  onTestFinished(end)
  vi.mocked(ApiClient.query).mockClear()
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await vi.advanceTimersByTimeAsync(0)
  expect(ApiClient.query).not.toHaveBeenCalledWith('/api/user/queryStoryCard', expect.anything())
})
