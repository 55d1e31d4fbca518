import { isAndroid } from '../../native/platform'
import { safeArea } from '../../native/safeArea'

/** What Android's navigation bar covers of the window, which reaches under it; in points. */
export const getAndroidNavigationBarInset = (): number => (isAndroid ? safeArea.getInsets().bottom : 0)
