import type { OS } from './systemModules'

/** Methods of the native host app that a starting script calls; `docs/host.md` lists all of them. */
const EVERYWHERE = {
  CommonRNModule:
    'addDebugMessage getCachedImageFile getCurrentDeviceTilt getLocalPhotoThumbnail getLocalPhotos getNativeMap ' +
    'getSafeAreaSize isLocalVideoPlayable lockToLandscapeLeft lockToLandscapeRight lockToPortrait putNativeMap ' +
    'saveCachedImage saveImage saveVideo saveView2Image setSensorsServerUrl startDeviceTiltTracking ' +
    'startObservingLocalPhotos stopDeviceTiltTracking stopObservingLocalPhotos unlockToAllOrientations',
  KuvoAudioModule: 'audioPlayerStop enqueueOpusPacket isAudioPlaying releaseResource resetPlaybackEngine',
  KuvoFileDecryptModule: 'decryptEncFile',
  KuvoRangersAPMModule: 'reportRNError setRepeatTrackInterval setUserID',
  KuvoRecordModule: 'checkRecordPermission releaseResource requestRecordPermission startRecord stopRecord',
  OssUploadHelperModule: 'aliOSSupLoad',
  PushManager: 'onNotifyLoginChange register',
  RNI18n: 'changeLanguage',
  RNLoading: 'hideLoading showLoading',
  RNTraceEventModule: 'triggerTraceEvent',
  Toast: 'show',
}

const KEYBOARD = 'getKeyboardState startListening stopListening'
const ON: Record<OS, Record<string, string>> = {
  ios: {
    CommonRNModule:
      'adapterRCTWebview exportFileToFiles getKeychainValue saveKeychainValue unlockIncludingUpsideDown',
    KuvoHapticModule: 'impactLight',
    KuvoKeyboardManager: `${KEYBOARD} setIQKeyboardEnabled`,
    KuvoRNImageLoader: 'pushDiskUrl',
    SendMsgToRN: '',
  },
  android: {
    BuglyManager: 'init',
    CommonRNModule: 'getAndroidId initSDK launchGaode',
    KeyboardHeightModule: KEYBOARD,
    RNTraceEventModule: 'getAutoPackChannelSync getBIDeviceId init',
  },
}

/** All other methods resolve with undefined. */
const ANSWERS: Record<string, () => unknown> = {
  getAutoPackChannelSync: () => 'googleplay',
  getBIDeviceId: () => 'phone',
  getCurrentDeviceTilt: async () => ({ roll: 0, pitch: 0 }),
  getKeyboardState: async () => ({}),
  getSafeAreaSize: () => ({ width: 390, height: 763 }),
  isLocalVideoPlayable: async () => true,
}

/** Returns the host's native modules. `hear` is called with the name of each method that is used. */
export function appHost(
  os: OS,
  name: 'global' | 'china',
  hear: (method: string) => void,
): Record<string, object> {
  const market = { market: name, supportsLanguageSwitch: true }
  const modules: Record<string, Record<string, unknown>> = {
    AppMarketConfig: { ...market, getConstants: () => market },
  }
  for (const [name, methods] of [...Object.entries(EVERYWHERE), ...Object.entries(ON[os])]) {
    modules[name] ??= { addListener() {}, removeListeners() {} }
    for (const method of methods.split(' '))
      modules[name][method] = () => {
        hear(method)
        return (ANSWERS[method] ?? (async () => {}))()
      }
  }
  return modules
}
