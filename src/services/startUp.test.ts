import { afterEach, expect, test, vi } from 'vitest'
import { EventTracker } from '../analytics/EventTracker'
import { ExposureTracker } from '../analytics/ExposureTracker'
import { NetStatus } from '../analytics/NetStatus'
import { PageTimeTracker } from '../analytics/PageTimeTracker'
import { ProductAnalytics } from '../analytics/ProductAnalytics'
import { TraceEventBridge } from '../analytics/TraceEventBridge'
import { KeyedI18n } from '../i18n/KeyedI18n'
import { host } from '../native/host'
import { storage } from '../native/storage'
import { ApiClient } from './ApiClient'
import { analyticsContext } from './analyticsContext'
import { ChatLog } from './ChatLog'
import { ErrorReporter } from './ErrorReporter'
import { LoginCoordinator } from './LoginCoordinator'
import { ServiceManager } from './ServiceManager'
import { UserCenter } from './UserCenter'

afterEach(() => void vi.restoreAllMocks())

/** The services' part of `main.ts`, in its order. */
async function start() {
  host.initSDK()
  ErrorReporter.setReportRNError()
  ChatLog.prepare()
  EventTracker.setContext(analyticsContext({ topPage: () => 'ChatPage', previousPage: () => '' }))
  PageTimeTracker.setup({ isModal: () => false, getVariablePageName: () => undefined })
  ExposureTracker.initialize()
  TraceEventBridge.setAndroidDebugLogCallback(host.addDebugMessage)
  LoginCoordinator.initialize(() => {})
  NetStatus.initialize()
  await ServiceManager.init()
  await UserCenter.setup()
  ProductAnalytics.start({ api: ApiClient, region: ServiceManager, session: UserCenter })
  EventTracker.lanuchEvent()
  return KeyedI18n.preload(ApiClient.commonPost)
}

test('the app starts without network and with a disk that fails', async () => {
  for (const level of ['info', 'warn', 'error'] as const)
    vi.spyOn(console, level).mockImplementation(() => {})
  vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'))
  for (const call of ['getItem', 'setItem', 'removeItem', 'multiSet', 'multiRemove'] as const)
    vi.spyOn(storage, call).mockRejectedValue(new Error('disk'))
  expect(await start()).toBe(false)
  expect([UserCenter.isLogin(), UserCenter.getLanguageKey()]).toEqual([false, 'en-US'])
  UserCenter.didLogin({ userId: 7 }, 'token')
  expect(UserCenter.isLogin()).toBe(true)
  UserCenter.logout()
})
