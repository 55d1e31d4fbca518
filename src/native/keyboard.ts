import { Keyboard, type KeyboardEvent, type KeyboardEventName, NativeModules } from 'react-native'
import { onHostEvent } from './hostEvents'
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

const nativeKeyboard = (module: NativeKeyboard): KeyboardHost => ({
  startListening: () => module.startListening(),
  stopListening: () => module.stopListening(),
  getKeyboardState: () => module.getKeyboardState(),
  onChange: listener => onHostEvent(module, 'KeyboardStateChanged', listener),
  setIQKeyboardEnabled: isEnabled => module.setIQKeyboardEnabled?.(isEnabled),
})

const module: NativeKeyboard | undefined = isIOS
  ? NativeModules.KuvoKeyboardManager
  : NativeModules.KeyboardHeightModule

export const keyboard: KeyboardHost = module ? nativeKeyboard(module) : plainKeyboard
