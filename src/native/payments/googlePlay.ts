import { DeviceEventEmitter, NativeModules } from 'react-native'
import { isAndroid } from '../platform'
import type { StorePrice } from './appleIap'

export interface PlayProduct extends StorePrice {
  /** Both are passed on with the purchase, so that the store sells at the price that was shown. */
  offerToken: string
  /** A number, or its text: `startPurchase` gets it back unchanged. */
  priceAmountMicros: number | string
}

export interface PlayPurchase {
  /** "purchased", or "pending" until the payment has arrived. */
  status: string
  purchaseToken: string
  /** Ids of the buyer and the order, as they were passed to `startPurchase`. */
  accountId: string
  profileId: string
  productIds: string[]
}

/**
 * Google Play. It keeps a purchase until that is consumed. Errors have a `code`: "USER_CANCELED", or "BILLING_" and the
 * store's own number.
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
  /** Calls `listener` when a purchase has changed, even one from long ago. Returns the function that removes it. */
  onPurchase(listener: (purchase: PlayPurchase) => void): () => void
}

const module = isAndroid ? NativeModules.KuvoGooglePlayBilling : undefined

/** Undefined if the host doesn't have Google Play. */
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
