import { expect, test, vi } from 'vitest'
import { nativeToast } from '../native/toast'
import { MomentPushSettings } from './MomentPushSettings'
import { ApiClient } from './requests/ApiClient'
import { NoAnswer } from './requests/ApiResponse'

test('a switch that is saved after its screen was left asks nothing more, so that no failure shows elsewhere', async () => {
  const toasts = vi.spyOn(nativeToast, 'show').mockImplementation(() => {})
  const post = vi
    .spyOn(ApiClient, 'query')
    .mockResolvedValue({ code: 0, data: { momentPushSwitch: 0, success: true } })
  const settings = new MomentPushSettings()
  const end = settings.start()
  await settings.refresh()
  const toggled = settings.toggle(true)
  end()
  post.mockRejectedValue(new NoAnswer())
  await toggled
  // Only what became of the switch itself.
  expect(toasts).toHaveBeenCalledOnce()
})
