// React Native for tests in Node: react-native-web, with the simulator's replacements.
import { Animated as Original } from 'react-native-web'

export * from 'react-native-web'
export { default as AppState } from '../react-native/AppState'
export { default as BackHandler } from '../react-native/BackHandler'
export { default as Dimensions } from '../react-native/Dimensions'
export { default as Keyboard } from '../react-native/Keyboard'
export { default as Linking } from '../react-native/Linking'
/** Tests select the system with `vi.mock` of `src/native/platform`, or use this default. */
export { default as Platform } from '../react-native/Platform'
export const NativeModules: Record<string, unknown> = {}

class Value extends Original.Value {
  /** Without a second argument, which would request the native driver. */
  constructor(value: number) {
    super(value)
  }
}
export const Animated = { ...Original, Value }
