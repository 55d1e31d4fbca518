import { expect, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '../core/AppEvents'
import { network } from '../native/network'
import { DeviceListService } from './devices/DeviceListService'
import { retryUntilDone } from './retryUntilDone'

test('what needs the network is tried at each return to the app and to the network, one try at a time, until it is done', async () => {
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
  onTestFinished(() => DeviceListService.setVirtualDevice(null))
  const connection = vi.spyOn(network, 'watch')
  const tries: PromiseWithResolvers<boolean>[] = []
  const attempt = () => {
    tries.push(Promise.withResolvers())
    return tries.at(-1)!.promise
  }
  const comeBack = async () => {
    await new Promise(setImmediate)
    appEvents.emit('APP_STATE_CHANGE', 'active')
    return tries.length
  }
  retryUntilDone(attempt, 'testing')
  expect(await comeBack()).toBe(1)
  tries[0]!.resolve(false)
  expect(await comeBack()).toBe(2)
  tries[1]!.reject(new Error('no network'))
  expect(await comeBack()).toBe(3)
  tries[2]!.resolve(false)
  await new Promise(setImmediate)
  for (const isConnected of [false, true]) connection.mock.lastCall![0]({ isConnected, type: 'wifi' })
  expect(tries).toHaveLength(4)
  tries[3]!.resolve(true)
  expect(await comeBack()).toBe(4)
})
