import { expect, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '../../core/AppEvents'
import { storage } from '../../native/files/storage'
import { network } from '../../native/network'
import { appStack } from '../../navigation/appStack'
import { PageRegistrar } from '../../navigation/PageRegistrar'
import { Router } from '../../navigation/Router'
import { UserCenter } from '../../services/account/UserCenter'
import { DeviceListService } from '../../services/devices/DeviceListService'
import { ApiClient } from '../../services/requests/ApiClient'
import { NoAnswer } from '../../services/requests/ApiResponse'
import { RemoteConfigCache } from '../../services/saved/RemoteConfigCache'
import { withAds } from './ads'
import { inOrder, SquareVM } from './SquareVM'
import { CharacterSearchVM } from './search/CharacterSearchVM'

vi.mock('../../config/MarketConfig', async original => {
  const { MarketConfig } = await original<typeof import('../../config/MarketConfig')>()
  return { MarketConfig: { ...MarketConfig, requiresRealNameAuth: true } }
})

test('topics stand by their number, the highest first; who has none is in front of all', () => {
  const topics = [
    ['A', '3'],
    ['B', '10'],
    ['C', ''],
    ['D', '10'],
    ['E', '0'],
  ] as const
  const names = inOrder(topics.map(([configKey, configValue], id) => ({ id, configKey, configValue })))
  expect(names.map(({ name }) => name).join('')).toBe('CDBAE')
})

test('advertisements stand at their places in the final list', () => {
  const ad = (index: string | number, url: string, category = 'All') => ({ index, url, category })
  const ads = [
    ad('3', 'c'),
    ad(0, 'a'),
    ad(0, 'b'),
    ad(3.5, 'x'),
    ad(-1, 'x'),
    ad(9, 'x'),
    ad(1, 'x', 'Other'),
  ]
  const cards = withAds(['1', '2', '3'], ads, 'All')
  expect(cards.map(card => (typeof card === 'string' ? card : card.url)).join('')).toBe('ba1c23')
})

/** Answers the requests of the square; the test may change `server` at any time. */
function openSquare() {
  const server = {
    isDown: false,
    gender: 'male',
    topics: [{ id: 118, configKey: 'All' }],
    roles: [{ id: 1, characterNo: 'C1' }],
  }
  const answers: Record<string, () => unknown> = {
    '/api/user/getUserInfo': () => ({ audienceGender: server.gender, isCertified: true }),
    '/api/user/config/queryConfigItemList': () => server.topics,
    '/api/character/getCharacterList': () => ({ resultList: server.roles }),
  }
  vi.spyOn(ApiClient, 'query').mockImplementation(async path => {
    const answer = answers[path]
    if (server.isDown || !answer) throw new NoAnswer({ code: 500, message: 'busy' })
    return { code: 0, data: answer() } as never
  })
  vi.spyOn(UserCenter, 'isNotLogin').mockReturnValue(false)
  const user = vi.spyOn(UserCenter, 'userId').mockReturnValue('1')
  const opened = vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  const shown = (square: SquareVM) =>
    square.secondCategories.flatMap(topic => square.listOf(topic)?.rows.map(card => 'id' in card && card.id))
  onTestFinished(async () => {
    appEvents.emit('logout_success')
  })
  return { server, user, opened, shown }
}

test('a square that could not be had comes when it is looked at again, and nobody is asked who they are', async () => {
  const { server, opened, shown } = openSquare()
  server.isDown = true
  const square = new SquareVM()
  await square.load()
  await square.identify()
  expect(square.isFailed).toBe(true)
  server.isDown = false
  await square.identify()
  expect([square.isFailed, shown(square), opened.mock.calls]).toEqual([false, [1], []])
})

test('nobody reads that they aren’t certified before somebody has said so', async () => {
  const { server } = openSquare()
  const square = new SquareVM()
  const seen = [square.identified]
  server.isDown = true
  await square.identify()
  seen.push(square.identified)
  server.isDown = false
  await square.identify()
  expect([...seen, square.identified]).toEqual([undefined, undefined, true])
})

test.each<[string, number, ((square: SquareVM) => unknown)?]>([
  ['is asked who they are once online', 1],
  ['isn’t asked over another screen', 0, square => square.disappeared()],
  ['isn’t asked while another screen slides in', 0, () => void appStack.setRoot('', { name: 'Next' })],
])('who opened the square offline %s', async (_what, times, leave) => {
  const { server, opened } = openSquare()
  const watch = vi.spyOn(network, 'watch')
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
  PageRegistrar.register({ Next: () => () => null }, {})
  await PageRegistrar.load('Next')
  Object.assign(server, { isDown: true, gender: '' })
  const square = new SquareVM()
  onTestFinished(square.start())
  square.appeared()
  await new Promise(setImmediate)
  leave?.(square)
  server.isDown = false
  for (const isConnected of [false, true, false, true]) {
    for (const [tell] of watch.mock.calls) tell({ isConnected, type: 'wifi' })
    await new Promise(setImmediate)
  }
  expect(square.isFailed).toBe(false)
  expect(opened).toHaveBeenCalledTimes(times)
})

test('who changes whom they want to meet sees other roles at once', async () => {
  const { server, shown } = openSquare()
  const square = new SquareVM()
  onTestFinished(square.start())
  square.appeared()
  await vi.waitFor(() => expect(shown(square)).toEqual([1]), 3000)
  server.roles = [{ id: 2, characterNo: 'C2' }]
  appEvents.emit('SEXUAL_ORIENTATION_SELECTED', { audienceGender: 'female' })
  await vi.waitFor(() => expect(shown(square)).toEqual([2]), 3000)
})

test('the servers are asked once for the user’s gender, and once for their real name', async () => {
  const { shown } = openSquare()
  const square = new SquareVM()
  onTestFinished(square.start())
  square.appeared()
  await vi.waitFor(() => expect(shown(square)).toEqual([1]), 3000)
  await new Promise(setImmediate)
  const asked = vi.mocked(ApiClient.query).mock.calls.filter(([path]) => path.endsWith('getUserInfo'))
  expect(asked).toHaveLength(2)
})

test('a square without topics hasn’t failed, and looks for them when it appears again', async () => {
  const { server, shown } = openSquare()
  server.topics = []
  const square = new SquareVM()
  await square.load()
  expect([square.isFailed, square.areCategoriesLoaded]).toEqual([false, true])
  server.topics = [{ id: 118, configKey: 'All' }]
  square.appeared()
  await vi.waitFor(() => expect(shown(square)).toEqual([1]), 3000)
})

test('roles don’t wait for advertisements that don’t come; an unlocked one is marked at once, a deleted one gone', async () => {
  const { shown } = openSquare()
  const configuration = vi.spyOn(RemoteConfigCache, 'requestConfigs').mockReturnValue(new Promise(() => {}))
  const square = new SquareVM()
  onTestFinished(square.start())
  await vi.waitFor(() => expect(shown(square)).toEqual([1]), 3000)
  expect(configuration).toHaveBeenCalled()
  appEvents.emit('ROLE_UNLOCK_SUCCESS', { roleId: '1' })
  expect(square.listOf(square.secondCategories[0]!)?.rows).toMatchObject([{ id: 1, unLocked: true }])
  appEvents.emit('ROLE_DELETED', { characterNo: 'C1' })
  expect(shown(square)).toEqual([])
})

test('cards that the phone has kept don’t load their pictures again when the server signs them anew', async () => {
  const { server } = openSquare()
  const visit = async (signature: string) => {
    const appImageUrl = `https://media/1.webp?Expires=${Date.now()}&Signature=${signature}`
    server.roles = [Object.assign({ id: 1, characterNo: 'C1' }, { appImageUrl })]
    const square = new SquareVM()
    await square.load()
    await vi.waitFor(async () => expect(await storage.getAllKeys()).toHaveLength(2))
    return square.listOf(square.secondCategories[0]!)?.rows
  }
  await visit('a')
  expect(await visit('b')).toMatchObject([{ appImageUrl: expect.stringContaining('Signature=a') }])
})

test('another topic has the pictures of roles that were just seen, but a new one of the author’s own', async () => {
  const { server } = openSquare()
  server.topics.push({ id: 2, configKey: 'Keepers' })
  const sign = (signature: string) => {
    server.roles = [1, 2].map(id => ({
      id,
      characterNo: `C${id}`,
      appImageUrl: `https://media/${id}.webp?Expires=99999999999&Signature=${signature}`,
      selfCreate: id === 2,
    }))
  }
  const square = new SquareVM()
  sign('a')
  await square.load()
  sign('b')
  square.show(1 - square.currentPageIndex)
  await vi.waitFor(() => expect(square.listOf(square.curSecondCategory!)?.rows).toHaveLength(2))
  expect(square.listOf(square.curSecondCategory!)?.rows).toMatchObject([
    { appImageUrl: expect.stringContaining('Signature=a') },
    { appImageUrl: expect.stringContaining('Signature=b') },
  ])
})

test('the phone keeps the first roles for the person who saw them, and for nobody else', async () => {
  const { server, user, shown } = openSquare()
  await new SquareVM().load()
  await vi.waitFor(async () => expect(await storage.getAllKeys()).toHaveLength(2))

  /** Returns the roles that are shown while the list can't be loaded. */
  const kept = async () => {
    const square = new SquareVM()
    const list = vi.mocked(ApiClient.query).getMockImplementation()!
    vi.mocked(ApiClient.query).mockImplementation(async (path, ...rest) => {
      if (path === '/api/character/getCharacterList') throw new NoAnswer({ code: 500, message: 'busy' })
      return list(path, ...rest)
    })
    await square.load()
    vi.mocked(ApiClient.query).mockImplementation(list)
    return shown(square)
  }
  expect(await kept()).toEqual([1])
  server.gender = 'female'
  expect(await kept()).toEqual([])
  server.gender = 'male'
  user.mockReturnValue('2')
  expect(await kept()).toEqual([])
})

test('nobody reads that nothing was found before the next search is answered', async () => {
  const vm = new CharacterSearchVM()
  const answer = vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 200, data: {} })
  await vm.search('nobody')
  expect(vm.results.hasMore).toBe(false)
  answer.mockReturnValue(new Promise(() => {}))
  void vm.search('fox')
  expect(vm.results.hasMore).toBe(true)
})
