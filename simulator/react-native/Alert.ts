import type { AlertButton, AlertOptions } from 'react-native'
import { askUser } from '../phone/askUser'

export default {
  alert(title?: string, message?: string, buttons: AlertButton[] = [{}], options: AlertOptions = {}) {
    askUser({
      title,
      message,
      answers: buttons.map(({ text, style, onPress }) => ({ text, style, onPress: () => onPress?.() })),
      canDismiss: options.cancelable,
      onDismiss: options.onDismiss,
    })
  },
}
