// React Native for tests in Node: what react-native-web has, with a phone's answers where the app asks.
export * from 'react-native-web'

/** Tests choose the phone by `vi.mock` of `src/native/platform`, or take this one. */
export const Platform = {
  OS: 'ios',
  Version: '18.0',
  select: <T>(options: { ios?: T; native?: T; default?: T }) =>
    options.ios ?? options.native ?? options.default,
}
export const NativeModules: Record<string, unknown> = {}
