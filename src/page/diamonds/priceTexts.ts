import { FitStr } from '../../i18n/SourceTextI18n'
import type { StorePrice } from '../../native/payments/appleIap'
import type { DiamondPackage } from '../../services/recharge/diamondOrders'
import { formatInternationalMoney } from '../../services/recharge/internationalRecharge'
import type { RechargeModel } from './RechargeModel'

/**
 * For each store: the package's fields with the store's price and product id, and the text shown if the price is
 * unknown.
 */
export const SHOP_FIELDS = {
  apple_iap: { product: 'appleProduct', id: 'applePurchaseId', atCheckout: '以苹果付款页为准' },
  google_play: { product: 'googleProduct', id: 'googlePurchaseId', atCheckout: '以 Google Play 付款页为准' },
} as const
type Shop = keyof typeof SHOP_FIELDS

/** Sets the store's price on a package, or removes it. */
export const withStorePrice = (one: DiamondPackage, shop: Shop, price?: StorePrice): DiamondPackage => ({
  ...one,
  [SHOP_FIELDS[shop].product]: price,
})

export function storePriceOf(one: DiamondPackage, shop: Shop): StorePrice | undefined {
  const fields = SHOP_FIELDS[shop]
  const price = one[fields.product]
  return price?.formattedPrice && one[fields.id] && price.productId === one[fields.id] ? price : undefined
}

const isUsable = (price: unknown): boolean =>
  (typeof price === 'number' || (typeof price === 'string' && price.trim() !== '')) &&
  Number.isFinite(Number(price)) &&
  Number(price) >= 0

/** Formats a package's price for the payment channel; empty until the store has told its own. */
export function formatPrice(
  { channel, isAskingShop }: Pick<RechargeModel, 'channel' | 'isAskingShop'>,
  one: DiamondPackage | undefined,
): string {
  if (channel === 'china') return `¥${one?.price ?? 0}`
  if (!one) return ''
  if (channel !== 'apple_iap' && channel !== 'google_play') return formatInternationalMoney(one)
  const words = storePriceOf(one, channel)?.formattedPrice
  if (words || isAskingShop) return words ?? ''
  return isUsable(one.price) ? `USD ${one.price}` : FitStr(SHOP_FIELDS[channel].atCheckout)
}
