import { observable, runInAction } from 'mobx'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { MarketConfig } from '../config/MarketConfig'
import { background } from '../core/background'
import { nativeToast } from '../native/toast'
import { AppRoot } from '../navigation/AppRoot'
import { appStack } from '../navigation/appStack'
import { PageRegistrar } from '../navigation/PageRegistrar'
import { AppRestart } from '../services/AppRestart'
import { ApiClient } from '../services/requests/ApiClient'
import { NoAnswer } from '../services/requests/ApiResponse'
import { updateChannel } from '../services/updates/UpdateChannel'
import { versionPolicy } from '../services/updates/VersionPolicy'
import { AppUpdateManager, offerOf } from './AppUpdateManager'
import { MessageModal } from './MessageModal'

const Screen = () => null

beforeEach(() => void Object.assign(MarketConfig, { isChina: false }))

vi.mock('../config/MarketConfig', async original => {
  const { MarketConfig } = await original<typeof import('../config/MarketConfig')>()
  return { MarketConfig: { ...MarketConfig } }
})

test.each([
  ['a newer one', {}, 'offered'],
  ['none newer', { version: '1.9.0' }, 'none'],
  ['one that isn’t open yet', { open: false }, 'none'],
  ['one that older apps need', { force_update: true, force_update_version: '1.9.1' }, 'forced'],
  ['one that only much older apps need', { force_update: true, force_update_version: '1.9.0' }, 'offered'],
  ['one that nobody knows who needs', { force_update: true }, 'none'],
])('the host app 1.9.0 hears of %s', (_case, update, offer) =>
  expect(offerOf({ open: true, version: '1.10.0', ...update }, '1.9.0')).toBe(offer),
)

test('who can’t reach the update service isn’t told that the app is up to date', async () => {
  vi.spyOn(versionPolicy, 'load').mockResolvedValue()
  const reach = vi.spyOn(updateChannel, 'configure').mockResolvedValue(false)
  vi.spyOn(updateChannel, 'checkForUpdate').mockResolvedValue(null)
  const toast = vi.spyOn(nativeToast, 'show')
  await AppUpdateManager.check()
  reach.mockResolvedValue(true)
  await AppUpdateManager.check()
  expect(toast.mock.calls.map(([{ message }]) => message)).toEqual(['出错了，请稍后重试~', '当前为最新版本'])
})

test('who starts without a network hears of a newer app later', async () => {
  Object.assign(MarketConfig, { isChina: true })
  vi.spyOn(ApiClient, 'get').mockResolvedValue({ code: 0 }).mockRejectedValueOnce(new NoAnswer())
  expect([await AppUpdateManager.atStart(), await AppUpdateManager.atStart()]).toEqual([false, true])
})

test('a newer app is offered once nothing lies over the home screen, and nobody is writing there', async () => {
  Object.assign(MarketConfig, { isChina: true })
  const newer = { open: true, version: '99.0.0', content: 'News' }
  vi.spyOn(ApiClient, 'get').mockResolvedValue({ code: 0, data: newer })
  const offer = vi.spyOn(MessageModal, 'push').mockResolvedValue()
  PageRegistrar.register({ ChatPage: () => Screen, SquarePage: () => Screen }, {})
  background(AppRoot.initTab(), 'opening the home screen')
  await PageRegistrar.load('SquarePage')
  background(appStack.push('', { name: 'SquarePage' }), 'opening a screen')

  const writing = observable.box(true)
  onTestFinished(AppRestart.preventWhile(() => writing.get()))

  await AppUpdateManager.atStart()
  appStack.back()
  expect(offer).not.toHaveBeenCalled()
  background(appStack.push('', { name: 'SquarePage' }), 'opening a screen')
  runInAction(() => writing.set(false))
  expect(offer).not.toHaveBeenCalled()
  appStack.back()
  expect(offer).toHaveBeenCalledWith(expect.objectContaining({ message: 'News' }))
})
