import { expect, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '../../../core/AppEvents'
import { t } from '../../../i18n/KeyedI18n'
import { loadingOverlay } from '../../../native/loadingOverlay'
import { network } from '../../../native/network'
import { nativeToast } from '../../../native/toast'
import { UserCenter } from '../../../services/account/UserCenter'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer, Refusal } from '../../../services/requests/ApiResponse'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { IdsVM } from './IdsVM'

DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })

test('who saves before the card is there keeps what the role knew, and is asked what may be replaced', async () => {
  const answer = Promise.withResolvers<void>()
  const post = vi.spyOn(ApiClient, 'query').mockImplementation(async path => {
    if (path === '/api/badge/user/identityCard/query') await answer.promise
    return { code: 0, data: { nickName: 'Rob', cognition: 'A sailor', gender: 2 } as never }
  })
  const close = vi.fn()
  const page = new IdsVM({ roleId: 7, characterNo: 'C7' }, close)
  const stop = page.start()
  page.form.onIdNameChange('Robin')
  const saved = page.onSave()
  answer.resolve()
  await saved
  expect(post).not.toHaveBeenCalledWith('/api/badge/user/identityCard/save', expect.anything())
  page.alert.onAlertConfirm()
  await vi.waitFor(() => expect(close).toHaveBeenCalled())
  expect(post).toHaveBeenCalledWith('/api/badge/user/identityCard/save', {
    roleId: 7,
    nickName: 'Robin',
    cognition: 'A sailor',
    gender: 2,
  })
  stop()
})

test('only what somebody was writing when their session ended waits for them, not what the card said then', async () => {
  const card = { nickName: 'Rob', cognition: 'A sailor', gender: 2 }
  const post = vi
    .spyOn(ApiClient, 'query')
    .mockImplementation(async () => ({ code: 0, data: { ...card } as never }))
  const open = async () => {
    const page = new IdsVM({ roleId: 7, characterNo: 'C7' }, () => {})
    const close = page.start()
    await page.load()
    return { page, close }
  }
  UserCenter.didLogin({ userId: 1 }, 'token-1')
  const before = await open()
  before.page.form.onWhoAmIChange('A diver')
  UserCenter.logout({ isExpired: true })
  before.close()
  // Changed on another phone.
  card.nickName = 'Robin'
  UserCenter.didLogin({ userId: 1 }, 'token-2')
  const { page, close } = await open()
  await page.onSave()
  const saved = { roleId: 7, nickName: 'Robin', cognition: 'A diver', gender: 2 }
  expect(post).toHaveBeenCalledWith('/api/badge/user/identityCard/save', saved)
  close()
  UserCenter.logout()
})

test('words that the app proposes don’t wait: nobody has written them', async () => {
  vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, data: {} as never })
  vi.spyOn(RemoteConfigCache, 'requestConfigs').mockResolvedValue({
    uninLoveWithUserPlaceholder: 'I am new here.',
  })
  UserCenter.didLogin({ userId: 1 }, 'token-1')
  const unlocked = new IdsVM({ roleId: 7, characterNo: 'C7', unlock: true }, () => {})
  const close = unlocked.start()
  await unlocked.load()
  expect(unlocked.form.whoAmI).not.toBe('')
  UserCenter.logout({ isExpired: true })
  close()
  UserCenter.didLogin({ userId: 1 }, 'token-2')
  const card = new IdsVM({ roleId: 7, characterNo: 'C7' }, () => {})
  const closeCard = card.start()
  await card.load()
  expect(card.form.whoAmI).toBe('')
  closeCard()
  UserCenter.logout()
})

test('a role that couldn’t be loaded is asked for again: its face comes, and what suits who is in love', async () => {
  vi.spyOn(RemoteConfigCache, 'requestConfigs').mockResolvedValue({ inLoveWithUserPlaceholder: 'Your love.' })
  let isOnline = false
  vi.spyOn(ApiClient, 'query').mockImplementation(async path => {
    if (!isOnline) throw new NoAnswer()
    const role = { avatarImageUrl: 'fox.webp', inLoveWithUser: true }
    return { code: 0, data: (path.endsWith('appCharacterDetail') ? role : {}) as never }
  })
  const watch = vi.spyOn(network, 'watch')
  const page = new IdsVM({ roleId: 7, characterNo: 'C7', unlock: true }, () => {})
  const stop = page.start()
  await new Promise(setImmediate)
  isOnline = true
  for (const isConnected of [false, true])
    for (const [tell] of watch.mock.calls) tell({ isConnected } as never)
  await vi.waitFor(() => expect([page.avatarImageUrl, page.form.whoAmI]).toEqual(['fox.webp', 'Your love.']))
  stop()
})

test('the poster of an unlocked role shows her at once, and can be shared once its link invites', () => {
  const roleData = { name: 'Vela', appImageUrl: 'vela.webp', shareUrl: 'https://sorvik.example/share' }
  const page = new IdsVM({ roleId: 7, characterNo: 'C7', unlock: true, roleData }, () => {})
  onTestFinished(page.start())
  expect(page.poster.poster).toEqual({ ...roleData, shareUrl: undefined })
})

test.each([
  ['sleeps: nothing can be done here', '设备开机且联网后再激活角色', 1],
  ['is busy: pressed again it may work', 'busy', 0],
])('after an unlock the device %s', async (_case, message, left) => {
  vi.spyOn(ApiClient, 'query').mockImplementation(async path => {
    if (path === '/api/user/userToyDevice/activate') throw new Refusal({ code: 1001, message })
    return { code: 0 }
  })
  const leave = vi.fn()
  const page = new IdsVM({ roleId: 7, characterNo: 'C7', unlock: true }, leave)
  await page.onSave()
  expect([leave.mock.calls.length, page.isSaving]).toEqual([left, false])
})

test('after an unlock the home screen turns to the role, whoever else was to become active', async () => {
  vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0 })
  const started = vi.fn()
  onTestFinished(appEvents.on('START_CHAT_WITH_ROLE', started))
  await new IdsVM({ roleId: 7, characterNo: 'C7', unlock: true }, () => {}).onSave()
  expect(started).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ roleId: 7, activated: true }))
})

test('a page that closes while the phone is still its guest’s activates no role later, and takes its spinner along', async () => {
  onTestFinished(() => DeviceListService.setVirtualDevice({ toySn: 'VAPP1' }))
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1', userId: 5 })
  const post = vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0 })
  const hide = vi.spyOn(loadingOverlay, 'hideLoading')
  const page = new IdsVM({ roleId: 7, characterNo: 'C7', unlock: true }, () => {})
  const close = page.start()
  const saved = page.onSave()
  await new Promise(setImmediate)
  close()
  await new Promise(setImmediate)
  expect(hide).toHaveBeenCalledOnce()
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
  await saved
  expect(post.mock.calls.map(([path]) => path)).not.toContain('/api/user/userToyDevice/activate')
})

test('a reply setting that can’t be saved goes back, and no server’s words are shown', async () => {
  vi.spyOn(ApiClient, 'query').mockRejectedValue(new NoAnswer({ code: 500, message: 'E-17' }))
  const told = vi.spyOn(nativeToast, 'show')
  const { reply } = new IdsVM({ roleId: 7, characterNo: 'C7' }, () => {})
  const before = reply.replyType
  await reply.choose({ replyType: before + 1 })
  expect(reply.replyType).toBe(before)
  expect(told.mock.calls).toMatchObject([[{ message: t('chat.toast.setting_failed') }]])
})
