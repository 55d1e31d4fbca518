import { configure } from 'mobx'
import { AppRegistry, AppState, Dimensions, Linking } from 'react-native'
import { App } from './App'
import { EventTracker } from './analytics/EventTracker'
import { ExposureTracker } from './analytics/ExposureTracker'
import { NetStatus } from './analytics/NetStatus'
import { PageTimeTracker } from './analytics/PageTimeTracker'
import { ProductAnalytics } from './analytics/ProductAnalytics'
import { TraceEventBridge } from './analytics/TraceEventBridge'
import { AppConfig } from './config/AppConfig'
import { MarketConfig } from './config/MarketConfig'
import { appEvents } from './core/AppEvents'
import { background } from './core/background'
import { Scope } from './core/Scope'
import { HOUR } from './core/time'
import { KeyedI18n } from './i18n/KeyedI18n'
import { permissionDialogs } from './modals/permissionDialogs'
import { STORAGE_IS_FULL } from './native/files/StorageFullError'
import { storedJson } from './native/files/storedJson'
import { ApmReporter } from './native/host/crashReporter'
import { host } from './native/host/host'
import { onHostLink } from './native/host/hostMessages'
import { forgetPictureCopies } from './native/pictures/pictureCopies'
import { isAndroid, isIOS } from './native/platform'
import { AppRoot } from './navigation/AppRoot'
import { appStack } from './navigation/appStack'
import { DeepLinkSetup } from './navigation/DeepLinkSetup'
import { followHost } from './navigation/followHost'
import { followScreens } from './navigation/followScreens'
import { OrientationPolicy } from './navigation/OrientationPolicy'
import { PageRegistrar } from './navigation/PageRegistrar'
import { PageStackTracker } from './navigation/PageStackTracker'
import { Router, tellMissing } from './navigation/Router'
import { modals, screens, tools } from './screens'
import { AppRestart } from './services/AppRestart'
import { LoginCoordinator } from './services/account/LoginCoordinator'
import { LoginFlags } from './services/account/LoginFlags'
import { UserCenter } from './services/account/UserCenter'
import { analyticsContext } from './services/analyticsContext'
import { ErrorReporter } from './services/ErrorReporter'
import { PermissionManager } from './services/PermissionManager'
import { PushService } from './services/PushService'
import { finishPurchases } from './services/recharge/finishPurchases'
import { ApiClient } from './services/requests/ApiClient'
import { ServiceManager } from './services/requests/ServiceManager'
import { retryUntilDone } from './services/retryUntilDone'
import { ChatLog } from './services/saved/ChatLog'
import { toast } from './services/Toast'

// The app starts in the order of this file.
configure({ enforceActions: 'always' })
// For toasts that are shown before the session has loaded its language.
if (MarketConfig.isGlobal) KeyedI18n.setLang('en-US')

// 1. What screens depend on.
AppState.addEventListener('change', state => appEvents.emit('APP_STATE_CHANGE', state))
Dimensions.addEventListener('change', () => OrientationPolicy.onWindowChange())
PageRegistrar.register(AppConfig.IS_DEBUG ? { ...screens, ...tools } : screens, modals)
followScreens()
PermissionManager.setDialogs(permissionDialogs)
EventTracker.setContext(
  analyticsContext({
    topPage: PageStackTracker.getTopPageName,
    previousPage: () => PageStackTracker.getPrePageName(PageRegistrar.isModal),
  }),
)

// 2. Called when the phone can draw, perhaps more than once. Nothing below waits for it.
let isLaunched = false
appStack.events.on('launched', () => {
  host.initSDK()
  if (isLaunched) return
  isLaunched = true
  followHost()
  LoginCoordinator.initialize(Router.closeAll)
  PageTimeTracker.setup(PageRegistrar)
  TraceEventBridge.setAndroidDebugLogCallback(host.addDebugMessage)
  ExposureTracker.initialize(AppState.currentState ?? undefined)
})
AppRegistry.registerComponent('main', () => App)

// 3. Listeners for the whole app.
let isNetworkReady = isAndroid
let isHomeShown = false
if (isIOS) {
  appEvents.on('COMMON_NET_FIRSTCONNECTED', () => {
    isNetworkReady = true
    goOnline()
  })
  NetStatus.initialize()
}
ErrorReporter.setReportRNError()
void ChatLog.prepare()
host.startReports()
onHostLink(link => Router.runURIAction(link))
const links = new DeepLinkSetup({
  linking: Linking,
  host,
  restart: AppRestart,
  isLogin: UserCenter.isLogin,
  // A role that was opened over the welcome gift would be replaced by its choice.
  isCovered: () => appStack.hasModal || appStack.screens.some(({ name }) => name === 'NewCustomerGiftPage'),
  run: Router.runURIAction,
})
links.setupLinking()
AppRoot.registerTabFinishSetupHandler(links.rootIsSet)
appEvents.on('APP_STATE_CHANGE', AppRestart.stateChanged)
AppRestart.persistOnExit(UserCenter.drafts)

// 4. The region, then the last session, then the home screen.
ServiceManager.afterServiceSet(() => background(openHome(), 'opening the home screen'))
background(ServiceManager.init(), 'finding the region')

async function openHome() {
  await UserCenter.setup()
  // Read now: the home screen soon takes its own draft back.
  const drafts = Promise.all([
    storedJson('chat_photo_break'),
    storedJson(`waiting_words_${UserCenter.dataOwnerId()}`),
  ])
  // Told once: most of what the app writes has no screen that would tell.
  const stopWatching = appEvents.on('STORAGE_FULL', () => {
    stopWatching()
    toast(STORAGE_IS_FULL)
  })
  ProductAnalytics.start({ api: ApiClient, region: ServiceManager, session: UserCenter })
  const home = AppRoot.initTab()
  EventTracker.lanuchEvent()
  await home
  // The steps below must not delay the first frame.
  await new Scope().pause(100)
  isHomeShown = true
  background(confirmScript(), 'confirming the script')
  goOnline()
  finishPurchases()
  LoginFlags.removeFormer()
  background(forgetPictureCopies(HOUR, JSON.stringify(await drafts)), 'deleting what was picked before')
}

// 5. What needs the network. Runs once the home screen is shown and the phone has connected for the first time.
function goOnline() {
  if (!isHomeShown || !isNetworkReady) return
  // First, so that a newer script can replace one that fails below.
  if (!AppConfig.IS_DEBUG) retryUntilDone(followUpdates, 'looking for a newer script')
  ApmReporter.setUserID(UserCenter.userId())
  PushService.start({
    openLink: link => links.follow(link, { remotePush: '1' }),
    // This version has no screen for messages.
    openMessages: tellMissing,
  })
  retryUntilDone(() => KeyedI18n.preload(ApiClient.query), 'loading newer texts')
  retryUntilDone(lookForHostApp, 'looking for a newer app')
}

// Imported here, because the first frame doesn't need their code.

async function confirmScript() {
  const { updateChannel } = await import('./services/updates/UpdateChannel')
  await updateChannel.confirm()
}

async function lookForHostApp() {
  const { AppUpdateManager } = await import('./modals/AppUpdateManager')
  return AppUpdateManager.atStart()
}

async function followUpdates() {
  const { updateSync } = await import('./services/updates/UpdateSync')
  return updateSync.start(UserCenter.userId())
}
