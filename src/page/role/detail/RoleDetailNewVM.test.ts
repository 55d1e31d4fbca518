import { expect, test, vi } from 'vitest'
import { nativeToast } from '../../../native/toast'
import { ApiClient } from '../../../services/requests/ApiClient'
import { Refusal } from '../../../services/requests/ApiResponse'
import { RoleDetailNewVM } from './RoleDetailNewVM'

test('why a role can’t be loaded is told once: by the page, without a toast', async () => {
  vi.spyOn(ApiClient, 'query').mockRejectedValue(new Refusal({ code: 404, message: 'Gone' }))
  const toast = vi.spyOn(nativeToast, 'show').mockReturnValue(undefined)
  const page = new RoleDetailNewVM({ characterNo: 'C7', roleId: 7 }, () => {})
  await page.reqDetail()
  await new Promise(setImmediate)
  expect(page.record.reason).toBe('Gone')
  expect(toast).not.toHaveBeenCalled()
})
