import { isAndroid } from '../../native/platform'

/** In points. A lower bar is the one for gestures, under which content may lie. */
const LOWEST_KEYS = 40

/** Whether Android shows navigation keys (back, home, recent apps) rather than the gesture bar. */
export const hasNavigationKeys = (bottom: number) => isAndroid && bottom >= LOWEST_KEYS
