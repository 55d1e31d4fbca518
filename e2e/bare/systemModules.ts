export type OS = 'ios' | 'android'

type Done = (...answer: unknown[]) => void

/** Returns a module that has every method; those without an answer resolve with undefined. */
export const moduleWith = (answers: object = {}): object =>
  new Proxy<Record<string | symbol, unknown>>(
    { getConstants: () => ({}), ...answers },
    { get: (known, name) => (name in known || typeof name === 'symbol' ? known[name] : async () => {}) },
  )

const constants = (values: object) => moduleWith({ getConstants: () => values })

function storage(before: Record<string, string>) {
  const stored = new Map(Object.entries(before))
  return moduleWith({
    multiGet: (keys: string[], done: Done) =>
      done(
        null,
        keys.map(key => [key, stored.get(key) ?? null]),
      ),
    multiSet(pairs: [string, string][], done: Done) {
      for (const pair of pairs) stored.set(...pair)
      done(null)
    },
    multiRemove(keys: string[], done: Done) {
      for (const key of keys) stored.delete(key)
      done(null)
    },
  })
}

/** The native modules of React Native itself. */
export const systemModules = (
  os: OS,
  size: { width: number; height: number },
  stored: Record<string, string> = {},
): Record<string, object> => {
  const window = { ...size, scale: 1, fontScale: 1, densityDpi: 160 }
  // Simulates Android's split screen: the window is half as high as the screen.
  const screen = os === 'ios' ? window : { ...window, height: 2 * size.height }
  const names =
    'AlertManager Appearance BlobModule DeviceEventManager DialogManagerAndroid I18nManager ImageLoader ' +
    'IntentAndroid KeyboardObserver LinkingManager RNCWebViewModule ShareModule SoundManager ToastAndroid ' +
    'VideoManager Vibration WifiManager'
  return {
    ...Object.fromEntries(names.split(' ').map(name => [name, moduleWith()])),
    AppState: constants({ initialAppState: 'active' }),
    DeviceInfo: constants({
      Dimensions:
        os === 'ios' ? { window, screen } : { windowPhysicalPixels: window, screenPhysicalPixels: screen },
    }),
    NativeMicrotasksCxx: { queueMicrotask },
    NativePerformanceCxx: moduleWith({ now: () => performance.now() }),
    NativeReactNativeFeatureFlagsCxx: new Proxy({}, { get: () => () => false }),
    PlatformConstants: constants(os === 'ios' ? { osVersion: '18.0' } : { Version: 34, Release: '14' }),
    BlePlx: moduleWith({ state: async () => 'PoweredOn', addListener() {}, removeListeners() {} }),
    PermissionsAndroid: moduleWith({
      checkPermission: async () => true,
      requestPermission: async () => 'granted',
      requestMultiplePermissions: async (names: string[]) =>
        Object.fromEntries(names.map(name => [name, 'granted'])),
    }),
    RNCAsyncStorage: storage(stored),
    StatusBarManager: constants({ HEIGHT: 24 }),
  }
}
