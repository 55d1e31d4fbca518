import { MarketConfig } from '../config/MarketConfig'
import { settings } from '../config/settings'
import { isIOS } from '../native/platform'
import { openOutside } from '../services/openOutside'
import { Router } from './Router'

/** In the global market only iPhones have the page. */
export const hasOwnBadgeShop = settings.badgeShop === 'app' && (MarketConfig.supportsHardwareDevice || isIOS)

/** Opens the badge's shop. `link` is used if the app has no page of its own. */
export function visitBadgeShop(link?: unknown) {
  if (hasOwnBadgeShop) Router.openHardwarePurchasePage()
  else if (typeof link === 'string' && link) void openOutside(link)
}
