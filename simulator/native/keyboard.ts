import type { KeyboardHost } from '../../src/native/keyboard'
import { fieldHelp, keyboardEvents, keyboardHeight } from '../phone/keyboard'

const report = () => ({ height: keyboardHeight, visible: keyboardHeight > 0 })

/**
 * The native host reports the keyboard when it begins to move, on Android, too, where React Native's own events come
 * only afterwards.
 */
export const keyboard: KeyboardHost = {
  startListening() {},
  stopListening() {},
  getKeyboardState: async () => report(),
  setIQKeyboardEnabled(isEnabled) {
    fieldHelp.isOn = isEnabled
  },
  onChange: listener => keyboardEvents.on('moves', () => listener(report())),
}
