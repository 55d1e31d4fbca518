import { NativeModules } from 'react-native'
import { onHostEvent } from '../host/hostEvents'
import { tooOld } from '../host/tooOld'
import { isIOS } from '../platform'

/** A price as the store formats it for this customer. */
export interface StorePrice {
  productId: string
  formattedPrice: string
  currency: string
}

/** A purchase by StoreKit 1. */
export interface AppleReceipt {
  /** The script only passes it on: host and server agree on the format. */
  receipt: string
  transactionIdentifier: string
  /** The account that was passed to `startPurchase`; older hosts don't keep it. */
  account?: string
}

/** A purchase by StoreKit 2, signed by the store. */
export interface AppleTransaction {
  transactionId?: number | string
  jwsRepresentation?: string
  productId?: string
}

/** A purchase that hasn't been finished. */
export interface UnfinishedReceipt extends AppleReceipt {
  productId: string
}

interface Sk2Purchase {
  /** "pending" until another person has approved the purchase. */
  status: 'cancelled' | 'pending' | 'verified' | 'unverified'
  transaction?: AppleTransaction
}

/**
 * The App Store. A host needs StoreKit 1 in any case: the Chinese edition only uses that, and elsewhere the server
 * chooses. Both versions keep a purchase until it is finished, even if the app is restarted; who buys the same product
 * meanwhile gets that purchase again, whoever paid it. Errors have a `code`; 2 or "2" means that the user closed the
 * sheet.
 */
export interface AppleIapHost {
  /**
   * Omits products that the store doesn't know. Rejects with "IAP_LOOKUP_UNAVAILABLE" if the store can't be reached.
   */
  getProducts?(productIds: string[]): Promise<Partial<StorePrice>[]>
  /**
   * `account` is an opaque id (`applicationUsername`): another user may be signed in by the time the purchase is paid.
   * If the purchase waits for another person's approval, this rejects with a code other than 2 and a message for the
   * user. Once it is paid, `getUnfinished` returns it.
   */
  startPurchase(productId: string, account: string): Promise<AppleReceipt>
  /** Returns the purchases of `startPurchase` that are paid, but not finished. */
  getUnfinished?(): Promise<UnfinishedReceipt[]>
  finishPurchase?(transactionIdentifier: string): Promise<void>

  supportsSk2(): boolean
  /** Rejects with "SK2_PURCHASE_UNCERTAIN" if the outcome will only be known later. */
  sk2Purchase(productId: string, appAccountToken: string): Promise<Sk2Purchase>
  /** The same for `sk2Purchase`: those with an `appAccountToken`. StoreKit 2 itself also lists those of StoreKit 1. */
  sk2GetUnfinished(): Promise<AppleTransaction[]>
  sk2Finish(transactionId: string): Promise<unknown>
  /** Calls `listener` when unfinished transactions have changed. Returns the function that removes it. */
  addSk2TransactionListener(listener: () => void): () => void
}

const module = isIOS ? NativeModules.KuvoAppleIapModule : undefined

export const AppleIapBridge: AppleIapHost = {
  getProducts: module?.getProducts && (ids => module.getProducts(ids)),
  // An older host only has `startPurchase`, which fails if it gets a second argument.
  startPurchase: (productId, account) =>
    module?.startPurchaseFor
      ? module.startPurchaseFor(productId, account)
      : (module?.startPurchase ?? tooOld)(productId),
  getUnfinished: module?.getUnfinished && (() => module.getUnfinished()),
  finishPurchase: module?.finishPurchase && (id => module.finishPurchase(id)),
  supportsSk2: () => module?.supportsSk2?.() === true,
  sk2Purchase: (productId, token) => (module?.sk2Purchase ?? tooOld)(productId, token),
  sk2GetUnfinished: () => (module?.sk2GetUnfinished ?? tooOld)(),
  sk2Finish: id => (module?.sk2Finish ?? tooOld)(id),
  addSk2TransactionListener: listener =>
    module ? onHostEvent(module, 'KuvoSk2TransactionUpdated', listener) : () => {},
}
