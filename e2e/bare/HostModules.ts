/*
 * Describes in types alone which native modules the host app offers to the script on each system.
 * Many signatures are looked up in the types of `src/native`, so a change there reaches this
 * contract without an edit here. One interface holds what both systems have, two others hold what
 * a single system adds, and the exported type joins them by intersection. The keys are the native
 * names, which often differ from those that the script's own types use.
 */
import type { OssUploader } from '../../src/native/files/ossUploader'
import type { HapticPatterns, InteractionHaptics } from '../../src/native/haptics'
import type { CrashReporter } from '../../src/native/host/crashReporter'
import type { debugTool } from '../../src/native/host/debugTool'
import type { DeviceIdentity } from '../../src/native/host/deviceIdentity'
import type { Host } from '../../src/native/host/host'
import type { ScriptPackage, ScriptUpdates } from '../../src/native/host/scriptUpdates'
import type { Trace } from '../../src/native/host/trace'
import type { KeyboardHost } from '../../src/native/keyboard'
import type { LoadingOverlay } from '../../src/native/loadingOverlay'
import type { Locale } from '../../src/native/locale'
import type { launchGaode } from '../../src/native/mapApp'
import type { AudioHost } from '../../src/native/media/audio'
import type { mediaHost } from '../../src/native/media/mediaHost'
import type { SpeechRecogniser } from '../../src/native/media/speechRecognisers'
import type { VideoSound } from '../../src/native/media/videoSound'
import type { OrientationLock } from '../../src/native/orientation'
import type { AlipayHost } from '../../src/native/payments/alipay'
import type { AppleIapHost } from '../../src/native/payments/appleIap'
import type { GooglePlayHost } from '../../src/native/payments/googlePlay'
import type { StripeHost } from '../../src/native/payments/stripe'
import type { WechatPayHost } from '../../src/native/payments/wechatPay'
import type { PermissionState } from '../../src/native/permissions'
import type { diskImages } from '../../src/native/pictures/diskImages'
import type { Gallery } from '../../src/native/pictures/gallery'
import type { LocalPhotos } from '../../src/native/pictures/localPhotos'
import type { PushAction } from '../../src/native/push'
import type { SafeArea } from '../../src/native/safeArea'
import type { exportFile } from '../../src/native/sharing/exportFile'
import type { QQShareKit } from '../../src/native/sharing/qqShare'
import type { SystemShareKit } from '../../src/native/sharing/systemShare'
import type { ShareIdentity, WechatShareKit } from '../../src/native/sharing/wechatShare'
import type { SignInSheets } from '../../src/native/signIn'
import type { tellStatusBar } from '../../src/native/statusBar'
import type { TiltSensor } from '../../src/native/tilt'
import type { ToastOptions } from '../../src/native/toast'

/**
 * A provider may be absent from `SignInSheets`, and its methods optional. `NonNullable` drops the
 * absent case and `Required` the optional methods, so a host that has the module has to have all
 * of it.
 */
type Sheet<Provider extends keyof SignInSheets> = Required<NonNullable<SignInSheets[Provider]>>
type Photos = Pick<LocalPhotos, 'getLocalPhotos' | 'getLocalPhotoThumbnail'>
/**
 * `unlockToAllOrientations` is left out because `Common` declares it anew, with no result.
 */
type Locks = Omit<OrientationLock, 'supportsLandscapeRight' | 'unlockToAllOrientations'>
type SafeSize = Required<Pick<SafeArea, 'getSafeAreaSize' | 'getSafeAreaShortSide'>>
type Keyboard = Pick<KeyboardHost, 'startListening' | 'stopListening' | 'getKeyboardState'>

/**
 * The part of `CommonRNModule` that both systems share; each adds its own methods further down.
 * The extended types may share a member only if its type is identical in them, otherwise this
 * interface doesn't compile.
 */
interface Common extends Gallery, TiltSensor, Photos, Locks, SafeSize {
  addDebugMessage: Host['addDebugMessage']
  getNativeMap(key: string): Promise<string>
  putNativeMap(key: string, value: string): Promise<void>
  /**
   * The host's name stands on the left and the script's on the right: what `Trace` calls
   * `setServer` is `setSensorsServerUrl` here.
   */
  setSensorsServerUrl: Trace['setServer']
  unlockToAllOrientations(): void
  startObservingLocalPhotos(): void
  stopObservingLocalPhotos(): void
  /** Android also gets the address of the file. */
  saveView2Image(nativeID: string, file?: string): Promise<boolean>
  isLocalVideoPlayable: typeof mediaHost.isLocalVideoPlayable
}

/**
 * Shared by two modules with different names: `KuvoHapticModule` on iOS, which adds `impactLight`,
 * and `KuvoInteractionHapticsModule` on Android.
 */
interface Motor {
  touchSlop: InteractionHaptics['touchSlop']
  prepareInteraction(patterns: HapticPatterns): void
  playInteractionGesture: InteractionHaptics['gesture']
  playInteractionAchievement: InteractionHaptics['achievement']
  stopInteraction(): void
  getInteractionDiagnostics: InteractionHaptics['diagnostics']
}

interface Everywhere {
  /**
   * The index signature lets other constants through as `unknown`, so they have to be narrowed
   * before use; only `market` has a known type.
   */
  AppMarketConfig: { getConstants(): { market: 'global' | 'china'; [field: string]: unknown } }
  CodePushManager: { clearCodePush(): void }
  CommonRNModule: Common
  KuvoAlipayModule: Pick<AlipayHost, 'isAppInstalled' | 'pay'> & { auth_V2WithInfo: AlipayHost['auth'] }
  /**
   * `Omit` accepts names that the type doesn't have. If `enqueueOpusData` is renamed in
   * `AudioHost`, the new name appears here without an error, whereas a `Pick` would stop
   * compiling.
   */
  KuvoAudioModule: Omit<AudioHost, 'enqueueOpusData'>
  KuvoFacebookLoginModule: Sheet<'facebook'>
  KuvoFileDecryptModule: { decryptEncFile(path: string): Promise<string> }
  KuvoGoogleLoginModule: Sheet<'google'>
  KuvoLocalAsrModule: SpeechRecogniser
  KuvoQQShareModule: Required<QQShareKit>
  KuvoRangersAPMModule: CrashReporter
  KuvoRecordModule: {
    /** 0 is undecided, 1 refused, 2 granted. */
    getRecordPermissionStatus(): Promise<0 | 1 | 2>
    requestRecordPermission(): Promise<boolean>
    startRecord(): Promise<void>
    stopRecord(): Promise<void>
    releaseResource(): void
  }
  KuvoStripeModule: Pick<StripeHost, 'pay'>
  KuvoSystemShareModule: Required<SystemShareKit>
  KuvoWechatPayModule: Required<Pick<WechatPayHost, 'isWXAppInstalled' | 'pay' | 'auth' | 'merchantTransfer'>>
  KuvoWechatShareModule: Required<WechatShareKit>
  OssUploadHelperModule: {
    /**
     * Takes any number of strings and then the items as the last argument: in a call with `'a',
     * 'b', items`, the first two are credentials. The items have the type of the second parameter
     * of `OssUploader`.
     */
    aliOSSupLoad(
      ...given: [...credentials: string[], items: Parameters<OssUploader>[1]]
    ): ReturnType<OssUploader>
  }
  /**
   * Each action of the script needs a string constant under its name, so a new member of
   * `PushAction` is demanded of both systems at once.
   */
  PushManager: Record<PushAction, string> & {
    register(vendors: { tpush: number; hpush: number }): void
    onNotifyLoginChange(): Promise<void>
  }
  RNI18n: { changeLanguage: Locale['changeHostLanguage'] }
  RNLoading: LoadingOverlay
  RNTraceEventModule: { triggerTraceEvent: Trace['send'] }
  RNVideoModule: VideoSound
  /**
   * `install` is taken out before it is declared again. Without the `Omit`, the intersection would
   * keep both signatures as overloads instead of replacing the first.
   */
  ScriptUpdateClient: Omit<ScriptUpdates, 'install' | 'clearRetryCounter' | 'clearUpdates'> & {
    install(update: ScriptPackage): Promise<void>
  }
  Toast: { show(options: ToastOptions & Record<string, unknown>): void }
}

interface OnIos {
  CommonRNModule: Pick<DeviceIdentity, 'getKeychainValue' | 'saveKeychainValue'> & {
    adapterRCTWebview(): void
    checkLocationPermission(): Promise<PermissionState>
    exportFileToFiles: NonNullable<typeof exportFile>
    requestLocationPermission(): Promise<PermissionState>
    unlockIncludingUpsideDown(): void
  }
  /**
   * The purchase method keeps its signature but has another name here: `startPurchase` is removed
   * and comes back as `startPurchaseFor`.
   */
  KuvoAppleIapModule: Required<Omit<AppleIapHost, 'startPurchase' | 'addSk2TransactionListener'>> & {
    startPurchaseFor: AppleIapHost['startPurchase']
  }
  KuvoAppleLoginModule: Sheet<'apple'>
  KuvoHapticModule: Motor & { impactLight(): void }
  KuvoKeyboardManager: Required<Omit<KeyboardHost, 'onChange'>>
  KuvoRNImageLoader: { pushDiskUrl: typeof diskImages.keep }
  /**
   * iOS takes two strings where Android takes one object, so this method can't stand in
   * `Everywhere`; the module's other methods do.
   */
  KuvoWechatPayModule: { initWechatSDK(appId: string, universalLink: string): Promise<unknown> }
  KuvoWhisperAsrModule: SpeechRecogniser
  PushNotificationManager: {
    /** 2 is granted. */
    checkPermissions(answer: (state: { authorizationStatus: number }) => void): void
    requestPermissions(wanted: object): Promise<{ authorizationStatus: number }>
  }
  /**
   * A plain value on iOS, while Android offers the method `getBIDeviceId`; code for both systems
   * has to tell them apart.
   */
  RNTraceEventModule: { bideviceid: string }
  SendMsgToRN: object
}

interface OnAndroid {
  AppPackageModule: { downloadAndInstall(options: { url: string; title: string }): Promise<void> }
  BuglyManager: { init(): void }
  ChannelModule: { isOfficialChannel(): Promise<{ result: boolean }> }
  CommonRNModule: Pick<Host, 'isBroughtBack'> & {
    enableBLE(): void
    getAndroidId: DeviceIdentity['getSystemId']
    initSDK(): Promise<void>
    /**
     * All five fields are strings, the coordinates too: a latitude of 52.5 has to be passed as
     * `'52.5'`.
     */
    launchGaode(
      place: Record<'poiname' | 'lat' | 'lon' | 'appname' | 'dev', string>,
    ): ReturnType<typeof launchGaode>
    setStatusBarVisible: typeof tellStatusBar
  }
  DebugsTools: typeof debugTool & { isDebug: boolean }
  /**
   * Android lists just these three methods, whereas `KuvoKeyboardManager` on iOS has everything of
   * `KeyboardHost` except `onChange`.
   */
  KeyboardHeightModule: Keyboard
  KuvoGooglePlayBilling: Omit<GooglePlayHost, 'onPurchase'>
  KuvoInteractionHapticsModule: Motor
  KuvoWechatPayModule: { initWechatSDK(identity: ShareIdentity): Promise<unknown> }
  PushManager: { areNotificationsEnabled(): Promise<boolean>; goSettingPushPermission(): void }
  RNStorageModule: { putPreferenceInt(file: string, key: string, value: number): void }
  /**
   * Both getters return their string directly, not a promise, so the script has it within the same
   * call.
   */
  RNTraceEventModule: { init(): void; getBIDeviceId(): string; getAutoPackChannelSync(): string }
}

/**
 * Every call of the script to the host app's own modules, with its arguments and results; `docs/host.md` tells what
 * they are for, and what is missing without them.
 */
export interface HostModules {
  /**
   * An intersection adds and doesn't override: a module named in both halves has the members of
   * both. `PushManager` on Android, for example, has `register` from `Everywhere` and
   * `areNotificationsEnabled` from `OnAndroid`, but on iOS only the shared members.
   */
  ios: Everywhere & OnIos
  android: Everywhere & OnAndroid
}
