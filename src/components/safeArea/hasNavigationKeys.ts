import { isAndroid } from '../../native/platform'

/** In points. A lower bar is for gestures: words can be read on it, and buttons pressed. */
const LOWEST_KEYS = 40

/** Whether a bottom inset is Android's bar with keys for back, home and recent apps. */
export const hasNavigationKeys = (bottom: number) => isAndroid && bottom >= LOWEST_KEYS
