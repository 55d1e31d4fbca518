import { expect, test, vi } from 'vitest'
import { network } from '../../native/network'
import { nativeToast } from '../../native/toast'
import { HomeStyleSettingVM } from './HomeStyleSettingVM'

test('a switch that nobody can save, since the phone isn’t known yet, goes back and says so', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const toast = vi.spyOn(nativeToast, 'show')
  vi.spyOn(network, 'watch').mockImplementation(tell => {
    tell({ isConnected: false, type: 'none' })
    return () => {}
  })
  const settings = new HomeStyleSettingVM()
  await settings.setShowSchedule(true)
  expect(settings.overview.value).toBe(false)
  expect(toast).toHaveBeenCalledTimes(1)
  vi.restoreAllMocks()
})
