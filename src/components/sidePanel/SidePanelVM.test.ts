import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MarketConfig } from '../../config/MarketConfig'
import { SECOND } from '../../core/time'
import { type Connectivity, network } from '../../native/network'
import { UserCenter } from '../../services/account/UserCenter'
import { DeviceListService } from '../../services/devices/DeviceListService'
import { Wallet } from '../../services/diamonds/Wallet'
import { ApiClient } from '../../services/requests/ApiClient'
import { NoAnswer } from '../../services/requests/ApiResponse'
import { mailToService } from './ContactServiceModal'
import { SidePanelVM } from './SidePanelVM'

vi.mock('../../config/MarketConfig', async original => {
  const { MarketConfig } = await original<typeof import('../../config/MarketConfig')>()
  return { MarketConfig: { ...MarketConfig } }
})

/** Responses by the last two segments of the path. */
let answers: Record<string, unknown>

beforeEach(() => {
  vi.useFakeTimers()
  Object.assign(MarketConfig, { isGlobal: true })
  vi.spyOn(ApiClient, 'query').mockImplementation(async url => {
    const answer = answers[url.split('/').slice(-2).join('/')]
    if (answer === undefined) throw new NoAnswer()
    return { code: 0, data: answer as never }
  })
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
  UserCenter.didLogin({ userId: 1, name: 'Ada' }, 'ada-1')
})
afterEach(() => UserCenter.logout())

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * SECOND)

test('the drawer opens with what it showed last, to the same user', async () => {
  answers = {
    'diamond/show': { diamondCnt: '12' },
    'ingot/show': { totalIngotCnt: '7' },
    'prop/list': {
      commonProps: { propItemDTOList: [{ propName: 'A' }, { ifInfiniteCount: 1, propName: 'B' }] },
    },
  }
  const shown = { yuanbaoCnt: 7, monthlyCard: { propName: 'B' } }
  const first = new SidePanelVM()
  const close = first.start()
  await pass(1)
  expect(first).toMatchObject(shown)
  expect(Wallet.balance).toBe(12)
  close()
  expect(new SidePanelVM()).toMatchObject({ ...shown, userInfo: { name: 'Ada' } })
  UserCenter.didLogin({ userId: 2 }, 'bob-1')
  expect(new SidePanelVM()).toMatchObject({ yuanbaoCnt: undefined, monthlyCard: undefined })
  expect(Wallet.balance).toBeUndefined()
})

test('a drawer that opens before the phone knows its device fills all the same', async () => {
  const card = { ifInfiniteCount: 1, propName: 'B' }
  answers = {
    'ingot/show': { totalIngotCnt: '7' },
    'prop/list': { commonProps: { propItemDTOList: [card] } },
  }
  DeviceListService.setVirtualDevice(null)
  const vm = new SidePanelVM()
  const close = vm.start()
  DeviceListService.setVirtualDevice({ toySn: 'VAPP2' })
  await pass(1)
  expect(vm).toMatchObject({ yuanbaoCnt: 7, monthlyCard: { propName: 'B' } })
  close()
  expect(new SidePanelVM().monthlyCard).toMatchObject({ propName: 'B' })
})

test('whoever opens the drawer without a network reads their balances once there is one', async () => {
  const listeners = new Set<(state: Connectivity) => void>()
  vi.spyOn(network, 'watch').mockImplementation(listener => {
    listener({ isConnected: false, type: 'none' })
    listeners.add(listener)
    return () => listeners.delete(listener)
  })
  answers = {}
  const vm = new SidePanelVM()
  const close = vm.start()
  await pass(1)
  answers = { 'diamond/show': { diamondCnt: 13 }, 'ingot/show': { totalIngotCnt: 8 } }
  for (const tell of [...listeners]) tell({ isConnected: true, type: 'wifi' })
  await pass(1)
  expect([Wallet.balance, vm.yuanbaoCnt]).toEqual([13, 8])
  close()
})

test('nobody sees what was asked for somebody else', async () => {
  answers = { 'diamond/show': { diamondCnt: 99 }, 'ingot/show': { totalIngotCnt: 99 } }
  UserCenter.didLogin({ userId: 3 }, 'eve-1')
  const vm = new SidePanelVM()
  vm.start()
  UserCenter.didLogin({ userId: 4 }, 'mallory-1')
  await pass(1)
  expect([vm.yuanbaoCnt, new SidePanelVM().yuanbaoCnt, Wallet.balance]).toEqual([
    undefined,
    undefined,
    undefined,
  ])
})

test('in China a line tells what is left of free chatting, as long as there is a role', async () => {
  Object.assign(MarketConfig, { isGlobal: false })
  answers = { 'user/chatTips': { tips: '5 left' } }
  const vm = new SidePanelVM()
  vm.roleId = 7
  const close = vm.start()
  await pass(1)
  expect([vm.tipsFor(7), vm.tipsFor(8)]).toEqual(['5 left', undefined])
  vm.roleId = undefined
  await pass(3)
  expect(vm.tipsFor(undefined)).toBe('')
  close()
  const asked = vi.mocked(ApiClient.query)
  const before = asked.mock.calls.length
  await pass(9)
  expect(asked.mock.calls).toHaveLength(before)
})

test.each([
  [{ orderNo: 'A1', userId: 7, email: 'a@b.c' }, 'The user ID on the Lumeo is 7, The order ID is A1.'],
  [{ email: 'a&b@c.de' }, 'The Email on the Lumeo is a&b@c.de'],
  [{}, ''],
])('a mail to customer service says who writes: %o', (writer, body) => {
  expect(new URL(mailToService(writer)).searchParams.get('body')).toBe(body)
})
