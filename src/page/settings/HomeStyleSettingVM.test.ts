import { expect, test, vi } from 'vitest'
import { MINUTE } from '../../core/time'
import { network } from '../../native/network'
import { nativeToast } from '../../native/toast'
import { DeviceListService } from '../../services/devices/DeviceListService'
import { ApiClient } from '../../services/requests/ApiClient'
import { HomeStyleSettingVM } from './HomeStyleSettingVM'

test('a switch that nobody can save, since the phone isn’t known yet, goes back and says so', async () => {
  const toast = vi.spyOn(nativeToast, 'show')
  vi.spyOn(network, 'watch').mockImplementation(tell => {
    tell({ isConnected: false, type: 'none' })
    return () => {}
  })
  const settings = new HomeStyleSettingVM()
  await settings.setShowSchedule(true)
  expect(settings.overview.value).toBeUndefined()
  expect(toast).toHaveBeenCalledTimes(1)
})

test('the switch shows what the server has, however late the phone learns its device', async () => {
  vi.useFakeTimers()
  vi.spyOn(ApiClient, 'query').mockResolvedValue({
    code: 0,
    data: { scheduleOverviewSwitch: 'open' },
  })
  const settings = new HomeStyleSettingVM()
  const stop = settings.start()
  await vi.advanceTimersByTimeAsync(MINUTE)
  DeviceListService.setVirtualDevice({ toySn: 'phone' })
  await vi.advanceTimersByTimeAsync(0)
  expect(settings.overview.value).toBe(true)
  stop()
  DeviceListService.setVirtualDevice(null)
})
