import { afterEach, expect, test, vi } from 'vitest'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { RoleSettingVM } from './RoleSettingVM'

afterEach(() => void vi.restoreAllMocks())

test('reply options are there with their defaults when nobody knows what was chosen', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(RemoteConfigCache, 'requestConfigs').mockResolvedValue({ roleSetting: { key: 'reply' } })
  vi.spyOn(ApiClient, 'doPostRequest').mockRejectedValue(new NoAnswer({ code: 500, message: 'busy' }))
  const page = new RoleSettingVM(7)
  await page.load()
  expect([page.reply.isOffered, page.isPageLoading]).toEqual([true, false])
})
