// React Native for tests in Node: what react-native-web has, with the simulator's phone over it.
export * from 'react-native-web'
export { default as AppState } from '../react-native/AppState'
export { default as BackHandler } from '../react-native/BackHandler'
export { default as Dimensions } from '../react-native/Dimensions'
export { default as Keyboard } from '../react-native/Keyboard'
export { default as Linking } from '../react-native/Linking'
/** Tests choose the phone by `vi.mock` of `src/native/platform`, or take this one. */
export { default as Platform } from '../react-native/Platform'
export const NativeModules: Record<string, unknown> = {}
