import { Linking } from 'react-native'
import { MarketConfig } from '../config/MarketConfig'
import { settings } from '../config/settings'
import { background } from '../core/background'
import { isIOS } from '../native/platform'
import { Router } from './Router'

/** Abroad only iPhones have the page. */
export const hasOwnBadgeShop = settings.badgeShop === 'app' && (MarketConfig.supportsHardwareDevice || isIOS)

/** Leads to the badge's shop; `link` is the address that counts where the app has no page of its own. */
export function visitBadgeShop(link?: unknown) {
  if (hasOwnBadgeShop) Router.openHardwarePurchasePage()
  else if (typeof link === 'string' && link)
    background(Linking.openURL(link), 'opening the badge shop’s address')
}
