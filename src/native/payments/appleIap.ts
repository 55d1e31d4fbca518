import { NativeModules } from 'react-native'
import { onHostEvent } from '../host/hostEvents'
import { isIOS } from '../platform'

/** A price as the shop words it for this customer. */
export interface StorePrice {
  productId: string
  formattedPrice: string
  currency: string
}

/** A purchase of the older interface, StoreKit 1. */
export interface AppleReceipt {
  receipt: string
  transactionIdentifier: string
}

/** A purchase of the newer one, StoreKit 2: the shop has signed it. */
export interface AppleTransaction {
  transactionId?: number | string
  jwsRepresentation?: string
  productId?: string
}

/** One that nobody has finished. */
export interface UnfinishedReceipt extends AppleReceipt {
  productId: string
  /** Whose it is, as `startPurchase` was told; older hosts forget it. */
  account?: string
}

interface Sk2Purchase {
  /** "pending" waits for somebody's approval. */
  status: 'cancelled' | 'pending' | 'verified' | 'unverified'
  transaction?: AppleTransaction
}

/**
 * The App Store. Both interfaces keep a purchase until it is finished, however often the app is closed meanwhile.
 * Failures carry a `code`; 2 means that somebody closed the sheet.
 */
export interface AppleIapHost {
  /** Leaves out what the shop doesn't know. "IAP_LOOKUP_UNAVAILABLE" says that it can't be asked now. */
  getProducts?(productIds: string[]): Promise<Partial<StorePrice>[]>
  /** The account is an opaque mark (`applicationUsername`): another one may be signed in when the purchase is paid. */
  startPurchase(productId: string, account: string): Promise<AppleReceipt>
  /** The paid ones. */
  getUnfinished?(): Promise<UnfinishedReceipt[]>
  finishPurchase?(transactionIdentifier: string): Promise<void>

  supportsSk2(): boolean
  /** "SK2_PURCHASE_UNCERTAIN" says that the outcome will be known later. */
  sk2Purchase(productId: string, appAccountToken: string): Promise<Sk2Purchase>
  sk2GetUnfinished(): Promise<AppleTransaction[]>
  sk2Finish(transactionId: string): Promise<unknown>
  /** Something has changed among the unfinished ones. */
  addSk2TransactionListener(listener: () => void): () => void
}

const module = isIOS ? NativeModules.KuvoAppleIapModule : undefined

export const AppleIapBridge: AppleIapHost = {
  getProducts: module?.getProducts && (ids => module.getProducts(ids)),
  // An older host has only the other one, and one argument more would break its call.
  startPurchase: (productId, account) =>
    module.startPurchaseFor ? module.startPurchaseFor(productId, account) : module.startPurchase(productId),
  getUnfinished: module?.getUnfinished && (() => module.getUnfinished()),
  finishPurchase: module?.finishPurchase && (id => module.finishPurchase(id)),
  supportsSk2: () => module?.supportsSk2?.() === true,
  sk2Purchase: (productId, token) => module.sk2Purchase(productId, token),
  sk2GetUnfinished: () => module.sk2GetUnfinished(),
  sk2Finish: id => module.sk2Finish(id),
  addSk2TransactionListener: listener =>
    module ? onHostEvent(module, 'KuvoSk2TransactionUpdated', listener) : () => {},
}
