import { Dimensions } from 'react-native'
import { isAndroid } from '../native/platform'
import { safeArea } from '../native/safeArea'

/** The height of Android's navigation bar where the app's window ends above it, in points. */
export function getAndroidNavigationBarInset(): number {
  if (!isAndroid) return 0
  const screen = Dimensions.get('screen')
  const window = Dimensions.get('window')
  const isLying = window.width > window.height
  const height = isLying ? Math.min(screen.width, screen.height) : screen.height
  return Math.max(0, height - window.height - safeArea.getInsets().top)
}
