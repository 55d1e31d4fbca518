import { expect, onTestFinished, test, vi } from 'vitest'
import { phoneLine } from '../../sandbox/testing/phoneLine'
import { openDevices } from '../../simulator/badge/testing/openDevices'
import { MINUTE, SECOND } from '../core/time'
import { network } from '../native/network'
import { DeviceListService } from './devices/DeviceListService'
import { ServerRecord } from './lists/ServerRecord'
import { onReconnect, retryOnReconnect } from './onReconnect'
import { ApiClient } from './requests/ApiClient'
import { NoAnswer } from './requests/ApiResponse'
import { resetOfflineToast } from './Toast'

test('a request that got lost is also repeated if the phone was back online before that was noticed', async () => {
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
  onTestFinished(() => DeviceListService.setVirtualDevice(null))
  const connection = vi.spyOn(network, 'watch')
  const lost = Promise.withResolvers<string>()
  const ask = vi.fn(async () => 'hint').mockReturnValueOnce(lost.promise)
  const hint = retryOnReconnect(ask)
  for (const isConnected of [false, true])
    for (const [tell] of connection.mock.calls) tell({ isConnected, type: 'wifi' })
  lost.reject(new NoAnswer())
  expect(await hint).toBe('hint')
})

test('a VPN that comes and goes every second doesn’t start everything anew each time', () => {
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
  onTestFinished(() => DeviceListService.setVirtualDevice(null))
  const watched = vi.spyOn(network, 'watch')
  const load = vi.fn()
  onTestFinished(onReconnect(load))
  for (const type of ['wifi', 'unknown', 'wifi']) watched.mock.lastCall![0]({ isConnected: true, type })
  expect(load).not.toHaveBeenCalled()
})

test('people hear at once of a line that is lost as they press something, else only of a long loss, and once', async () => {
  const { sandbox, words } = await openDevices()
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
  onTestFinished(() => DeviceListService.setVirtualDevice(null))
  sandbox.trouble.latency = SECOND
  const { lose, restore } = phoneLine()
  const loseSoon = async () => {
    await vi.advanceTimersByTimeAsync(SECOND / 2)
    lose()
    await vi.advanceTimersByTimeAsync(SECOND)
  }
  const record = new ServerRecord(() => ApiClient.query('/api/user/getUserInfo'))
  onTestFinished(record.start())
  await loseSoon()
  restore()
  await loseSoon()
  expect([record.isFailed, words()]).toEqual([true, []])
  const told = ['Request failed. Please try again later']
  restore()
  void record.refresh()
  await loseSoon()
  expect(words()).toEqual(told)
  restore()
  // The user presses a button that needs the value, while it is loaded again.
  const needed = record.ensureLoaded()
  await loseSoon()
  expect([await needed, words()]).toEqual([undefined, [...told, ...told]])
  // A press opens another screen while the phone is offline.
  resetOfflineToast()
  onTestFinished(new ServerRecord(() => ApiClient.query('/api/user/getUserInfo')).start())
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(words()).toEqual([...told, ...told, ...told])
})
