import { expect, onTestFinished, test, vi } from 'vitest'
import { MINUTE } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { nativeToast } from '../../../native/toast'
import { Router } from '../../../navigation/Router'
import { UserCenter } from '../../../services/account/UserCenter'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { ApiClient } from '../../../services/requests/ApiClient'
import { Refusal } from '../../../services/requests/ApiResponse'
import { IdsVM } from '../identity/IdsVM'
import { offerOf } from './offerOf'
import { RoleDetailNewVM } from './RoleDetailNewVM'

test.each([
  ['not yet on the phone', 2],
  ['on the phone', 3],
])('a role %s whose time ended while its page was open is to be unlocked again', async (_case, type) => {
  vi.spyOn(DeviceListService, 'getVirtualToySn').mockReturnValue('phone')
  vi.spyOn(DeviceListService, 'getVirtualUserToyId').mockReturnValue('1')
  let currentRoleExpired = false
  vi.spyOn(ApiClient, 'query').mockImplementation(async path => {
    if (currentRoleExpired && /bindRole|activate/.test(path))
      throw new Refusal({ code: 2103, message: 'It has ended' })
    return { code: 0, data: { alreadyHaveType: type, currentRoleExpired } as never }
  })
  const goHome = vi.spyOn(Router, 'runPopToRootAction').mockReturnValue(undefined)
  const page = new RoleDetailNewVM({ characterNo: 'C7', roleId: 7 }, () => {})
  await page.reqDetail()
  expect(offerOf(page.detailData)).toBe('chat')
  currentRoleExpired = true
  await page.chat.onStartChat()
  await vi.waitFor(() => expect(offerOf(page.detailData)).toBe('unlock'))
  expect(goHome).not.toHaveBeenCalled()
})

test.each([
  ['unlock', 1, '/api/badge/role/unlock'],
  ['start the chat', 2, '/api/user/bindRole'],
])(
  'who taps "%s" before the phone’s own device is known waits for it',
  async (_case, alreadyHaveType, order) => {
    onTestFinished(() => DeviceListService.setVirtualDevice(null))
    const sent = vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, data: { alreadyHaveType } })
    const page = new RoleDetailNewVM({ characterNo: 'C7', roleId: 7 }, () => {})
    await page.reqDetail()
    const done = alreadyHaveType === 1 ? page.unlocking.onRoleAdd() : page.chat.onStartChat()
    await new Promise(setImmediate)
    DeviceListService.setVirtualDevice({ toySn: 'phone', userToyId: '1' })
    await done
    expect(sent.mock.calls.find(([path]) => path === order)?.[1]).toMatchObject({ toySn: 'phone', roleId: 7 })
  },
)

test.each([
  ['role', (page: RoleDetailNewVM) => page.chat.onStartChat()],
  ['identity card', () => new IdsVM({ characterNo: 'C7', roleId: 7, unlock: true }, () => {}).onSave()],
])(
  'who taps "start the chat" on the page of the %s right after signing in waits until the server has given them the phone',
  async (_case, press) => {
    onTestFinished(() => DeviceListService.setVirtualDevice(null))
    vi.spyOn(UserCenter, 'userId').mockReturnValue('7')
    DeviceListService.setVirtualDevice({ toySn: 'phone', userToyId: '1', userId: 5 })
    const sent = vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, data: { alreadyHaveType: 3 } })
    const isActivated = () => sent.mock.calls.some(([path]) => path.endsWith('/activate'))
    const page = new RoleDetailNewVM({ characterNo: 'C7', roleId: 7 }, () => {})
    await page.reqDetail()
    const done = press(page)
    await new Promise(setImmediate)
    expect(isActivated()).toBe(false)
    DeviceListService.setVirtualDevice({ toySn: 'phone', userToyId: '1', userId: 7 })
    await done
    expect(isActivated()).toBe(true)
  },
)

test.each([
  ['unlock', 1],
  ['start the chat', 2],
])('who taps "%s" on a phone that gets no device reads what is missing', async (_case, alreadyHaveType) => {
  vi.useFakeTimers()
  vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, data: { alreadyHaveType } })
  const toast = vi.spyOn(nativeToast, 'show')
  const page = new RoleDetailNewVM({ characterNo: 'C7', roleId: 7 }, () => {})
  await page.reqDetail()
  void (alreadyHaveType === 1 ? page.unlocking.onRoleAdd() : page.chat.onStartChat())
  await vi.advanceTimersByTimeAsync(MINUTE)
  const message = t('roleDetailNew.toast.please_bind_first')
  expect(toast.mock.calls).toMatchObject([[{ message }]])
})

test('who has left the page of a role before the chat begins isn’t taken away from where they are', async () => {
  vi.spyOn(DeviceListService, 'getVirtualToySn').mockReturnValue('phone')
  vi.spyOn(DeviceListService, 'getVirtualUserToyId').mockReturnValue('1')
  const slow = Promise.withResolvers<void>()
  vi.spyOn(ApiClient, 'query').mockImplementation(async path => {
    if (path.endsWith('/activate')) await slow.promise
    return { code: 0, data: { alreadyHaveType: 3 } as never }
  })
  const goHome = vi.spyOn(Router, 'runPopToRootAction').mockReturnValue(undefined)
  const page = new RoleDetailNewVM({ characterNo: 'C7', roleId: 7 }, () => {})
  const close = page.start()
  await page.reqDetail()
  const done = page.chat.onStartChat()
  await new Promise(setImmediate)
  close()
  slow.resolve()
  await done
  expect(goHome).not.toHaveBeenCalled()
})
