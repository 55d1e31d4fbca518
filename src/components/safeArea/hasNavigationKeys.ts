import { isAndroid } from '../../native/platform'
import { safeArea } from '../../native/safeArea'

/** In points. A lower bar is the one for gestures, under which content may lie. */
const LOWEST_KEYS = 40

/** Whether Android shows navigation keys (back, home, recent apps) rather than the gesture bar. */
export const hasNavigationKeys = (bottom: number) => isAndroid && bottom >= LOWEST_KEYS

/** In points, from the lower edge of the screen; 0 without keys. */
export function navigationKeysHeight() {
  const { bottom } = safeArea.getInsets()
  return hasNavigationKeys(bottom) ? bottom : 0
}
