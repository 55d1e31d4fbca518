import { expect, onTestFinished, test, vi } from 'vitest'
import { signedIn } from '../../../sandbox/testing/signedIn'
import { MINUTE, SECOND } from '../../core/time'
import { nativeToast } from '../../native/toast'
import { UserCenter } from '../../services/account/UserCenter'
import { DeviceListService } from '../../services/devices/DeviceListService'
import * as shop from '../../services/props/propShop'
import { ApiClient } from '../../services/requests/ApiClient'
import { NoAnswer } from '../../services/requests/ApiResponse'
import { PropStoreVM } from './PropStoreVM'

test('an offer that is over for this phone before it is for the servers leaves the shop all the same', async () => {
  vi.useFakeTimers()
  vi.spyOn(UserCenter, 'isLogin').mockReturnValue(true)
  const ends = Date.now() + MINUTE
  const pass = { propId: 1, ifInfiniteCount: 1 }
  const asking = vi.spyOn(shop, 'listProps').mockImplementation(async () => {
    const isOffered = Date.now() < ends + 7 * SECOND
    const offer = isOffered ? { price: 10, deadlineTimestamp: ends } : { price: 20 }
    return { commonProps: [{ ...pass, ...offer }], roleProps: [] }
  })
  const store = new PropStoreVM()
  const leave = store.start()
  const price = () => store.shelves.monthlyCards[0]?.price
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect([price(), asking.mock.calls.length]).toEqual([10, 1])
  store.onCountdownEnd()
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect([price(), asking.mock.calls.length]).toEqual([20, 4])
  leave()
})

test('who pulls the shop down reads why nobody counts their diamonds', async () => {
  vi.spyOn(UserCenter, 'isLogin').mockReturnValue(true)
  vi.spyOn(shop, 'listProps').mockResolvedValue({ commonProps: [], roleProps: [] })
  vi.spyOn(ApiClient, 'query').mockRejectedValue(new NoAnswer({ code: 500, message: 'The till is shut' }))
  const told = vi.spyOn(nativeToast, 'show')
  new PropStoreVM().onRefresh()
  await vi.waitFor(() => expect(told.mock.calls).toMatchObject([[{ message: 'The till is shut' }]]))
})

test('a shop that a link opens while the app starts loads until the phone has its device, and fills then', async () => {
  vi.spyOn(UserCenter, 'isLogin').mockReturnValue(true)
  vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, data: {} })
  const store = new PropStoreVM()
  onTestFinished(store.start())
  await new Promise(setImmediate)
  expect(store.list).toMatchObject({ isPending: true, isLoading: true })
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
  onTestFinished(() => DeviceListService.setVirtualDevice(null))
  await vi.waitFor(() => expect(store.list.value).toBeDefined())
})

test('pictures in the shop stay as they are when it is asked again', async () => {
  vi.spyOn(UserCenter, 'isLogin').mockReturnValue(true)
  let signature = 0
  vi.spyOn(shop, 'listProps').mockImplementation(async () => {
    const imageUrl = `https://media.example/plus.png?Expires=9999999999&Signature=${++signature}`
    return { commonProps: [{ propId: 1, price: signature, imageUrl }], roleProps: [] }
  })
  const { list } = new PropStoreVM()
  await list.load()
  const [known] = list.value!.chatProps
  await list.load()
  expect(list.value!.chatProps).toEqual([{ ...known, price: 2 }])
})

test('who opens the shop reads why nobody counts their diamonds, and nothing of a missing name', async () => {
  const { sandbox, told } = await signedIn()
  sandbox.trouble.refuse('/api/user/getUserInfo', 500, 'Nobody knows you')
  // Twice: the wallet still asks for an earlier test.
  sandbox.trouble.refuse('/api/badge/diamond/show', 500, 'Nobody can count')
  sandbox.trouble.refuse('/api/badge/diamond/show', 500, 'Nobody can count')
  const store = new PropStoreVM()
  onTestFinished(store.start())
  await vi.waitFor(() => expect(told).toHaveBeenCalled())
  expect(told.mock.calls).toMatchObject([[{ message: 'Nobody can count' }]])
})
