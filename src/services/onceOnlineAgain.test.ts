import { expect, onTestFinished, test, vi } from 'vitest'
import { network } from '../native/network'
import { DeviceListService } from './devices/DeviceListService'
import { patiently } from './onceOnlineAgain'
import { NoAnswer } from './requests/ApiResponse'

test('a request that got lost is also repeated if the phone was back online before that was noticed', async () => {
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
  onTestFinished(() => DeviceListService.setVirtualDevice(null))
  const connection = vi.spyOn(network, 'watch')
  const lost = Promise.withResolvers<string>()
  const ask = vi.fn(async () => 'hint').mockReturnValueOnce(lost.promise)
  const hint = patiently(ask)
  for (const isConnected of [false, true])
    for (const [tell] of connection.mock.calls) tell({ isConnected, type: 'wifi' })
  lost.reject(new NoAnswer())
  expect(await hint).toBe('hint')
})
