import type { KeyboardHost } from '../../src/native/keyboard'
import { fieldHelp, keyboardEvents, keyboardHeight } from '../phone/keyboard'

const report = () => ({ height: keyboardHeight, visible: keyboardHeight > 0 })

/** The host tells as soon as the keyboard moves, on Android too, where the system tells it only afterwards. */
export const keyboard: KeyboardHost = {
  startListening() {},
  stopListening() {},
  getKeyboardState: async () => report(),
  setIQKeyboardEnabled(isEnabled) {
    fieldHelp.isOn = isEnabled
  },
  onChange: listener => keyboardEvents.on('moves', () => listener(report())),
}
