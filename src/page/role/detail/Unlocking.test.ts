import { expect, test, vi } from 'vitest'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { LoadingManager } from '../../../components/LoadingManager'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { Unlocking } from './Unlocking'

test('who chooses how to pay keeps the ways, also while they are asked for anew, and when that fails', async () => {
  const offer = { showPopup: true, options: [{ optionKey: 'card' }, { optionKey: 'diamonds' }] }
  const ask = vi.spyOn(ApiClient, 'doPostRequest').mockResolvedValue({ code: 0, data: offer })
  vi.spyOn(DeviceListService, 'getVirtualToySn').mockReturnValue('phone')
  const unlocking = new Unlocking({
    roleId: 1,
    characterNo: 'C1',
    baseUnlockPrice: 120,
    detailData: {},
    alert: new ScreenAlert('RoleDetailNewPage'),
    loading: new LoadingManager(),
    reqDetail: async () => {},
    leave() {},
  })
  await unlocking.onRoleAdd()
  const late = Promise.withResolvers<never>()
  ask.mockReturnValue(late.promise)
  const asked = unlocking.reqUnlockMethods()
  expect([unlocking.isChoosing, unlocking.options]).toEqual([true, offer.options])
  late.reject(new NoAnswer())
  await asked
  expect(unlocking.options).toEqual(offer.options)
})
