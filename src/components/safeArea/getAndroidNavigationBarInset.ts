import { isAndroid } from '../../native/platform'
import { safeArea } from '../../native/safeArea'

/** Returns the height in points by which Android's navigation bar covers the window; 0 on iOS. */
export const getAndroidNavigationBarInset = (): number => (isAndroid ? safeArea.getInsets().bottom : 0)
