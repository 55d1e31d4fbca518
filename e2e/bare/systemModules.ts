import type { Disk } from './Disk'

export type OS = 'ios' | 'android'

type Done = (...answer: unknown[]) => void

/** Returns a module that has every method; those without an answer resolve with undefined. */
export const moduleWith = (answers: object = {}): object =>
  new Proxy<Record<string | symbol, unknown>>(
    { getConstants: () => ({}), ...answers },
    { get: (known, name) => (name in known || typeof name === 'symbol' ? known[name] : async () => {}) },
  )

const constants = (values: object) => moduleWith({ getConstants: () => values })

/** The app's stored values. On a full disk they can be read, but neither changed nor removed. */
function storage(disk: Disk, system: OS) {
  // iOS changes them in memory first, and writes all of them with the next change.
  const known = system === 'ios' ? new Map(disk.values) : disk.values
  const change = (done: Done, edit: () => void) => {
    if (system === 'ios' || !disk.isFull) edit()
    if (disk.isFull) return done([{ message: 'The values could not be written' }])
    for (const key of disk.values.keys()) if (!known.has(key)) disk.values.delete(key)
    for (const pair of known) disk.values.set(...pair)
    done(null)
  }
  return moduleWith({
    getAllKeys: (done: Done) => done(null, [...known.keys()]),
    multiGet: (keys: string[], done: Done) =>
      done(
        null,
        keys.map(key => [key, known.get(key) ?? null]),
      ),
    multiSet: (pairs: [string, string][], done: Done) =>
      change(done, () => {
        for (const pair of pairs) known.set(...pair)
      }),
    multiRemove: (keys: string[], done: Done) =>
      change(done, () => {
        for (const key of keys) known.delete(key)
      }),
  })
}

/** The native modules of React Native itself. */
export const systemModules = (
  os: OS,
  size: { width: number; height: number },
  disk: Disk,
): Record<string, object> => {
  const window = { ...size, scale: 1, fontScale: 1, densityDpi: 160 }
  // Simulates Android's split screen: the window is half as high as the screen.
  const screen = os === 'ios' ? window : { ...window, height: 2 * size.height }
  const names =
    'AlertManager Appearance BlobModule DeviceEventManager DialogManagerAndroid I18nManager ImageLoader ' +
    'IntentAndroid KeyboardObserver LinkingManager Networking RNCWebViewModule ShareModule SoundManager ToastAndroid ' +
    'VideoManager Vibration'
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
    RNCAsyncStorage: storage(disk, os),
    StatusBarManager: constants({ HEIGHT: 24 }),
    WifiManager: moduleWith({ reScanAndLoadWifiList: async () => [] }),
  }
}
