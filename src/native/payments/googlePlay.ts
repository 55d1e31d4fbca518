import { DeviceEventEmitter, NativeModules } from 'react-native'
import { isAndroid } from '../platform'
import type { StorePrice } from './appleIap'

export interface PlayProduct extends StorePrice {
  /** Both go back to the shop with the purchase: it sells at the price that was shown. */
  offerToken: string
  priceAmountMicros: number | string
}

export interface PlayPurchase {
  /** "purchased", or "pending" while the shop waits for the money. */
  status: string
  purchaseToken: string
  /** Whose purchase it is, and for which order, as the app told the shop. */
  accountId: string
  profileId: string
  productIds: string[]
}

/**
 * Google Play. It keeps a purchase until that is consumed. Failures carry a `code`: "USER_CANCELED", or "BILLING_" and
 * the shop's own number.
 */
export interface GooglePlayHost {
  getProducts(productIds: string[]): Promise<Partial<PlayProduct>[]>
  startPurchase(
    productId: string,
    offerToken: string,
    priceAmountMicros: number | string,
    currency: string,
    accountId: string,
    profileId: string,
  ): Promise<PlayPurchase>
  getPurchases(): Promise<PlayPurchase[]>
  consumePurchase(purchaseToken: string): Promise<unknown>
  /** A purchase has changed, also one that was begun long ago. Returns the function that stops listening. */
  onPurchase(listener: (purchase: PlayPurchase) => void): () => void
}

const module = isAndroid ? NativeModules.KuvoGooglePlayBilling : undefined

/** Nothing where the host has no such shop. */
export const googlePlay: GooglePlayHost | undefined = module && {
  getProducts: ids => module.getProducts(ids),
  startPurchase: (...purchase) => module.startPurchase(...purchase),
  getPurchases: () => module.getPurchases(),
  consumePurchase: token => module.consumePurchase(token),
  onPurchase(listener) {
    const subscription = DeviceEventEmitter.addListener('GooglePlayPurchaseUpdated', listener)
    return () => subscription.remove()
  },
}
