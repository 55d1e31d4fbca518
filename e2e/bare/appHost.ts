/*
 * Provides the app's own native modules for both systems as tables of canned answers, with no real
 * work behind them. Parts that the systems share are spread into `hosts`, which builds a fresh set
 * for a system and market. `appHost` wraps each module in a proxy that reports calls and unknown
 * names, while `modulesOf` and `LISTED` read the same tables for their names. A method added to a
 * table is therefore known to all three.
 */
import type { HostModules } from './HostModules'

/** For calls whose result doesn't matter. */
const nothing = async (): Promise<never> => undefined as never

/**
 * Denies the capability, while the remaining calls still resolve. It serves two modules on iOS and
 * one on Android.
 */
const recogniser = {
  checkCapability: async () => ({ supported: false }),
  ...{ prepareRecognition: nothing, startRecognition: nothing },
  ...{ stopRecognition: nothing, cancelRecognition: nothing },
}

/**
 * The whole haptics module on Android; iOS adds `impactLight` to it.
 */
const motor = {
  touchSlop: 8,
  ...{ prepareInteraction: nothing, stopInteraction: nothing, getInteractionDiagnostics: nothing },
  ...{ playInteractionGesture: nothing, playInteractionAchievement: nothing },
}

/**
 * Goes by different module names: `KuvoKeyboardManager` on iOS, `KeyboardHeightModule` on Android.
 */
const keyboard = { startListening: nothing, stopListening: nothing, getKeyboardState: async () => ({}) }

const common = {
  ...{ addDebugMessage: nothing, getNativeMap: nothing, putNativeMap: nothing, setSensorsServerUrl: nothing },
  // Answers directly, not by a promise. The width equals the short side below, so change the two
  // together.
  getSafeAreaSize: () => ({ width: 390, height: 763 }),
  getSafeAreaShortSide: () => 390,
  ...{ lockToPortrait: nothing, lockToLandscapeLeft: nothing, lockToLandscapeRight: nothing },
  unlockToAllOrientations: nothing,
  ...{ startDeviceTiltTracking: nothing, stopDeviceTiltTracking: nothing },
  getCurrentDeviceTilt: async () => ({ roll: 0, pitch: 0 }),
  ...{ saveImage: nothing, saveVideo: nothing, saveCachedImage: nothing, getCachedImageFile: nothing },
  saveView2Image: async () => true,
  getLocalPhotos: async () => ({ photos: [] }),
  getLocalPhotoThumbnail: nothing,
  ...{ startObservingLocalPhotos: nothing, stopObservingLocalPhotos: nothing },
  isLocalVideoPlayable: async () => true,
}

/**
 * Constants and methods side by side: the proxy in `appHost` hands out the strings as they are and
 * wraps the functions.
 */
const pushes = {
  ...{ ACTION_UPDATE_TOKEN: 'token', ACTION_APP_REMOTE_PUSH: 'push' },
  ...{ register: nothing, onNotifyLoginChange: nothing },
}

const wechatPay = {
  // A number, whereas `isAppInstalled` of the Alipay module answers with a boolean.
  isWXAppInstalled: async () => 0,
  ...{ initWechatSDK: nothing, pay: nothing, auth: nothing, merchantTransfer: nothing },
}

/**
 * The modules that both systems have. The market shows up solely in the constants of
 * `AppMarketConfig`; no other answer depends on it.
 */
const everywhere = (market: 'global' | 'china') => ({
  AppMarketConfig: { getConstants: () => ({ market, supportsLanguageSwitch: true }) },
  CodePushManager: { clearCodePush: nothing },
  KuvoAlipayModule: { isAppInstalled: async () => false, pay: nothing, auth_V2WithInfo: nothing },
  KuvoAudioModule: {
    ...{ enqueueOpusPacket: nothing, audioPlayerStop: nothing, resetPlaybackEngine: nothing },
    isAudioPlaying: async () => false,
  },
  KuvoFacebookLoginModule: { signIn: nothing },
  KuvoFileDecryptModule: { decryptEncFile: nothing },
  KuvoGoogleLoginModule: { signIn: nothing },
  KuvoLocalAsrModule: recogniser,
  KuvoQQShareModule: {
    isQQAppInstalled: async () => 0,
    ...{ initQQSDK: nothing, shareToFriends: nothing, shareToQZone: nothing },
  },
  KuvoRangersAPMModule: { setUserID: nothing, setRepeatTrackInterval: nothing, reportRNError: nothing },
  KuvoRecordModule: {
    // `as const` keeps the literal type 2, which would otherwise widen to `number`.
    getRecordPermissionStatus: async () => 2 as const,
    requestRecordPermission: async () => true,
    ...{ startRecord: nothing, stopRecord: nothing, releaseResource: nothing },
  },
  KuvoStripeModule: { pay: nothing },
  KuvoSystemShareModule: { share: nothing },
  KuvoWechatShareModule: {
    isWXAppInstalled: async () => 0,
    ...{ initWechatSDK: nothing, shareToFriends: nothing, shareToMoment: nothing },
  },
  OssUploadHelperModule: { aliOSSupLoad: async () => [] },
  RNI18n: { changeLanguage: nothing },
  RNLoading: { showLoading: async () => '1', hideLoading: nothing },
  RNVideoModule: { extractAudioFromVideo: nothing },
  ScriptUpdateClient: {
    getNativeConfiguration: async () => ({}),
    askOrigin: async () => ({}),
    queryUpdate: async () => null,
    ...{ install: nothing, notifyReady: nothing },
  },
  Toast: { show: nothing },
})

/**
 * The mapped type checks each system's table against its own entry in `HostModules`, so a module
 * of one system can't slip into the other unnoticed.
 */
const hosts: { [System in keyof HostModules]: (market: 'global' | 'china') => HostModules[System] } = {
  ios: market => ({
    ...everywhere(market),
    CommonRNModule: {
      ...common,
      ...{ adapterRCTWebview: nothing, exportFileToFiles: nothing, unlockIncludingUpsideDown: nothing },
      ...{ getKeychainValue: async () => '', saveKeychainValue: nothing },
      checkLocationPermission: async () => 'granted',
      requestLocationPermission: async () => 'granted',
    },
    KuvoAppleIapModule: {
      getProducts: async () => [],
      getUnfinished: async () => [],
      ...{ startPurchaseFor: nothing, finishPurchase: nothing },
      // Answers directly with a plain boolean; a promise would count as true in a condition.
      supportsSk2: () => false,
      sk2GetUnfinished: async () => [],
      ...{ sk2Purchase: nothing, sk2Finish: nothing },
    },
    KuvoAppleLoginModule: { isSupported: true, signIn: nothing, signInWithNonce: nothing },
    KuvoHapticModule: { ...motor, impactLight: nothing },
    KuvoKeyboardManager: { ...keyboard, setIQKeyboardEnabled: nothing },
    KuvoRNImageLoader: { pushDiskUrl: nothing },
    KuvoWechatPayModule: wechatPay,
    KuvoWhisperAsrModule: recogniser,
    PushNotificationManager: {
      // Answers through a callback, within the call itself, while `requestPermissions` returns a
      // promise.
      checkPermissions: answer => answer({ authorizationStatus: 2 }),
      requestPermissions: async () => ({ authorizationStatus: 2 }),
    },
    PushManager: pushes,
    RNTraceEventModule: { triggerTraceEvent: nothing, bideviceid: 'phone' },
    SendMsgToRN: {},
  }),
  android: market => ({
    ...everywhere(market),
    AppPackageModule: { downloadAndInstall: nothing },
    BuglyManager: { init: nothing },
    ChannelModule: { isOfficialChannel: async () => ({ result: false }) },
    CommonRNModule: {
      ...common,
      ...{ enableBLE: nothing, initSDK: nothing, launchGaode: nothing, setStatusBarVisible: nothing },
      getAndroidId: async () => 'phone',
      isBroughtBack: async () => false,
    },
    DebugsTools: { isDebug: false, getTestUserToken: async () => '', setTestUserToken: nothing },
    KeyboardHeightModule: keyboard,
    KuvoGooglePlayBilling: {
      getProducts: async () => [],
      getPurchases: async () => [],
      ...{ startPurchase: nothing, consumePurchase: nothing },
    },
    KuvoInteractionHapticsModule: motor,
    KuvoWechatPayModule: wechatPay,
    PushManager: { ...pushes, areNotificationsEnabled: async () => true, goSettingPushPermission: nothing },
    RNStorageModule: { putPreferenceInt: nothing },
    RNTraceEventModule: {
      ...{ init: nothing, triggerTraceEvent: nothing },
      // This and the next method return their strings directly, unlike `getAndroidId` above.
      getBIDeviceId: () => 'phone',
      getAutoPackChannelSync: () => 'googleplay',
    },
  }),
}

/** Returns the names of the host's modules. */
export const modulesOf = (system: keyof HostModules): string[] => Object.keys(hosts[system]('global'))

/** Names of all methods. The script may also look for those that only the other system has. */
const LISTED = new Set(
  Object.values(hosts)
    .flatMap(host => Object.values(host('global')))
    .flatMap(module => Object.keys(module)),
)

/**
 * Returns the host's native modules. `hear` is called with the name of each method that is used and its arguments,
 * `miss` with what the script looks for although no host has it.
 */
export function appHost(
  system: keyof HostModules,
  market: 'global' | 'china',
  hear: (method: string, given: unknown[]) => void,
  miss: (method: string) => void,
): Record<string, object> {
  // What React Native's event emitter expects of a module. It is spread before the module's own
  // members, so that the `getConstants` of `AppMarketConfig` replaces the empty one.
  const events = { addListener() {}, removeListeners() {}, getConstants: () => ({}) }
  const watched = (module: object) =>
    new Proxy<Record<string | symbol, unknown>>(
      { ...events, ...module },
      {
        get(methods, name) {
          const method = methods[name]
          // Reports on reading, not on calling, as scripts often test whether a method exists.
          // Symbols are left out, and so are names listed for any module of either system: reading
          // `getAndroidId` on iOS gives `undefined` without a report.
          if (typeof name === 'string' && !(name in methods) && !LISTED.has(name)) miss(name)
          // Constants such as `touchSlop` pass through unheard.
          if (typeof method !== 'function') return method
          // Each read makes a new function, so two reads of a method are not identical.
          return (...given: unknown[]) => {
            // Comes before the call, so that a call which fails is heard as well.
            hear(String(name), given)
            // Called without `this`, so methods in the tables must not rely on it.
            return method(...given)
          }
        },
      },
    )
  const modules = Object.entries(hosts[system](market))
  return Object.fromEntries(modules.map(([name, module]) => [name, watched(module)]))
}
