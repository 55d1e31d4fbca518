import { expect, test, vi } from 'vitest'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import { isPilot } from '../../../services/schedule/ScheduleConfig'
import { RoleStateVM } from './RoleStateVM'

test.each([
  [0, true],
  [200, false],
])('reply code %s: the role has a status: %s', async (code, hasStatus) => {
  vi.spyOn(UserCenter, 'isNotLogin').mockReturnValue(false)
  const data = { enabled: true, metrics: [{ key: 'mood', value: 3 }] }
  vi.spyOn(ApiClient, 'query').mockResolvedValue({ code, data })
  const state = new RoleStateVM('1')
  await state.load()
  expect(await isPilot('1')).toBe(hasStatus)
  expect(state.metrics).toHaveLength(hasStatus ? 1 : 0)
  expect(state.error === '').toBe(hasStatus)
})
