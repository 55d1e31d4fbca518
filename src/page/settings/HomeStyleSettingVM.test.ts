import { expect, test, vi } from 'vitest'
import { nativeToast } from '../../native/toast'
import { DeviceListService } from '../../services/devices/DeviceListService'
import { HomeStyleSettingVM } from './HomeStyleSettingVM'

test('a switch that nobody can save, since the phone isn’t known yet, goes back and says so', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const toast = vi.spyOn(nativeToast, 'show')
  DeviceListService.setVirtualDevice(null)
  const settings = new HomeStyleSettingVM()
  await settings.setShowSchedule(true)
  expect(settings.overview.value).toBe(false)
  expect(toast).toHaveBeenCalledTimes(1)
  vi.restoreAllMocks()
})
