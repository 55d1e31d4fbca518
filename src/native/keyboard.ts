import {
  Dimensions,
  Keyboard,
  type KeyboardEvent,
  type KeyboardEventName,
  type KeyboardMetrics,
  NativeModules,
} from 'react-native'
import { onHostEvent } from './host/hostEvents'
import { keyboardCover } from './keyboardCover'
import { isIOS } from './platform'

/** State of the keyboard. Hosts omit what they don't know. */
export interface KeyboardReport {
  /** In points. */
  height?: number
  visible?: boolean
}

export interface KeyboardHost {
  startListening(): void
  stopListening(): void
  getKeyboardState(): Promise<KeyboardReport>
  /**
   * Calls `listener` on changes between `startListening` and `stopListening`: once when the keyboard begins to move, with
   * its final height. Returns the function that removes it.
   */
  onChange(listener: (report: KeyboardReport) => void): () => void
  /**
   * iOS hosts scroll the focused field above the keyboard, on all screens. Screens that do this themselves switch it off;
   * the sign-in sheet outside China relies on it.
   */
  setIQKeyboardEnabled?(isEnabled: boolean): void
}

type Reports = Omit<KeyboardHost, 'setIQKeyboardEnabled'>

const reportOf = (keyboard?: KeyboardMetrics | null): KeyboardReport => ({
  height: keyboard ? keyboardCover(Dimensions.get('window').height, keyboard, isIOS) : 0,
})

/** The system's own events, for hosts without a keyboard module, or with an older one. */
const systemReports: Reports = {
  startListening() {},
  stopListening() {},
  getKeyboardState: async () => reportOf(Keyboard.metrics()),
  onChange(listener) {
    // Android reports the keyboard only after it has moved.
    const names: [KeyboardEventName, KeyboardEventName] = isIOS
      ? ['keyboardWillShow', 'keyboardWillHide']
      : ['keyboardDidShow', 'keyboardDidHide']
    const subscriptions = names.map((name, isHidden) =>
      Keyboard.addListener(name, ({ endCoordinates }: KeyboardEvent) =>
        listener(reportOf(isHidden ? undefined : endCoordinates)),
      ),
    )
    return () => {
      for (const subscription of subscriptions) subscription.remove()
    }
  },
}

type NativeKeyboard = Omit<KeyboardHost, 'onChange'>

const hostReports = (host: NativeKeyboard): Reports => ({
  startListening: () => host.startListening(),
  stopListening: () => host.stopListening(),
  getKeyboardState: () => host.getKeyboardState(),
  onChange: listener => onHostEvent(host, 'KeyboardStateChanged', listener),
})

const host: NativeKeyboard | undefined = isIOS
  ? NativeModules.KuvoKeyboardManager
  : NativeModules.KeyboardHeightModule

export const keyboard: KeyboardHost = {
  ...(host?.startListening ? hostReports(host) : systemReports),
  setIQKeyboardEnabled: isEnabled => host?.setIQKeyboardEnabled?.(isEnabled),
}
