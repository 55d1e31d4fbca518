import {
  DeviceEventEmitter,
  Keyboard,
  type KeyboardEvent,
  type KeyboardEventName,
  NativeEventEmitter,
  NativeModules,
} from 'react-native'
import { isIOS } from './platform'

/** Hosts leave out what they don't know. */
export interface KeyboardReport {
  /** In points. */
  height?: number
  visible?: boolean
}

export interface KeyboardHost {
  startListening(): void
  stopListening(): void
  getKeyboardState(): Promise<KeyboardReport>
  /** Hears of changes between `startListening` and `stopListening`; returns the function that stops it. */
  onChange(listener: (report: KeyboardReport) => void): () => void
  /** iOS moves the focused field above the keyboard by itself; a screen that does so better switches that off. */
  setIQKeyboardEnabled?(isEnabled: boolean): void
}

/** Without a host of its own the script hears of the keyboard from the system. */
const plainKeyboard: KeyboardHost = {
  startListening() {},
  stopListening() {},
  getKeyboardState: async () => ({ height: Keyboard.metrics()?.height }),
  onChange(listener) {
    // Android says it only afterwards.
    const names: [KeyboardEventName, KeyboardEventName] = isIOS
      ? ['keyboardWillShow', 'keyboardWillHide']
      : ['keyboardDidShow', 'keyboardDidHide']
    const subscriptions = names.map((name, isHidden) =>
      Keyboard.addListener(name, ({ endCoordinates }: KeyboardEvent) =>
        listener({ height: isHidden ? 0 : endCoordinates.height }),
      ),
    )
    return () => {
      for (const subscription of subscriptions) subscription.remove()
    }
  },
}

type NativeKeyboard = Omit<KeyboardHost, 'onChange'>

function nativeKeyboard(module: NativeKeyboard): KeyboardHost {
  const source = isIOS ? new NativeEventEmitter(module as never) : DeviceEventEmitter
  return {
    startListening: () => module.startListening(),
    stopListening: () => module.stopListening(),
    getKeyboardState: () => module.getKeyboardState(),
    onChange(listener) {
      const subscription = (source as NativeEventEmitter).addListener(
        'KeyboardStateChanged',
        listener as never,
      )
      return () => subscription.remove()
    },
    setIQKeyboardEnabled: isEnabled => module.setIQKeyboardEnabled?.(isEnabled),
  }
}

const module: NativeKeyboard | undefined = isIOS
  ? NativeModules.KuvoKeyboardManager
  : NativeModules.KeyboardHeightModule

export const keyboard: KeyboardHost = module ? nativeKeyboard(module) : plainKeyboard
