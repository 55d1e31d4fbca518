import { createLog } from '../../core/log'
import type { KeyValueStorage } from '../../native/files/storage'
import type { UnfinishedReceipt } from '../../native/payments/appleIap'
import { StoredValue } from '../saved/StoredValue'
import { tryOrLog } from './reportRetries'
import { shopAccount } from './shopAccount'

const log = createLog('OpenAppleOrders')

/** An order whose purchase has begun. */
export interface AppleOrder {
  userId: string
  orderNo: string
  /** The payment channel's number for the order. */
  channelNo: string
}

interface OpenOrder extends AppleOrder {
  productId: string
  /** Undefined until a purchase was matched to the order. */
  transactionIdentifier?: string
  /** The user closed the payment sheet. The App Store may have charged anyway. */
  isCancelled?: boolean
}

/** Older hosts may not know a purchase's id. */
const isPaidBy = (order: OpenOrder, transactionIdentifier: string) =>
  !!transactionIdentifier && order.transactionIdentifier === transactionIdentifier

const withoutPurchase = (order?: OpenOrder): AppleOrder | undefined =>
  order && { userId: order.userId, orderNo: order.orderNo, channelNo: order.channelNo }

/** Number of orders stored for each kind, see `kindOf`. */
const MAX_OF_KIND = 20

/** Orders of one kind are interchangeable when a purchase without an order is matched. */
const kindOf = ({ userId, productId, transactionIdentifier, isCancelled }: OpenOrder) =>
  [userId, productId, !!transactionIdentifier, !!isCancelled].join()

const newestOfEachKind = (orders: OpenOrder[]) =>
  orders.filter((order, at) => {
    const newer = orders.slice(at + 1).filter(other => kindOf(other) === kindOf(order))
    return newer.length < MAX_OF_KIND
  })

/** Stores open orders to match purchases with: a StoreKit 1 receipt doesn't name its order. */
export class OpenAppleOrders {
  readonly #orders: StoredValue<OpenOrder[]>

  constructor(storage: Pick<KeyValueStorage, 'getItem' | 'setItem'>) {
    this.#orders = new StoredValue(storage, 'key_global_apple_open_orders_v1', stored =>
      Array.isArray(stored) ? stored : [],
    )
  }

  /** Rejects if the order can't be stored: if its purchase's report got lost, nobody could credit it. */
  add = (order: AppleOrder, productId: string) =>
    this.#orders
      .change(orders => newestOfEachKind([...orders, { ...order, productId }]))
      .catch(cause => {
        // Without a message people read the general one, or that their phone is full.
        throw new Error('', { cause })
      })

  mark = (orderNo: string, fields: Pick<OpenOrder, 'transactionIdentifier' | 'isCancelled'>) =>
    this.#change(orders => orders.map(order => (order.orderNo === orderNo ? { ...order, ...fields } : order)))

  /** Returns the order already matched to the purchase. Never rejects. */
  async paidBy(transactionIdentifier: string): Promise<AppleOrder | undefined> {
    const orders = await this.#orders.read().catch(() => [])
    return withoutPurchase(orders.find(order => isPaidBy(order, transactionIdentifier)))
  }

  /**
   * Returns the order already matched to the purchase; otherwise the payer's newest unmatched order of the same
   * product. Cancelled orders come last, but count: a parent may approve a purchase after the sheet was closed.
   */
  async claim(
    { productId, transactionIdentifier, account }: UnfinishedReceipt,
    isAllowed: () => boolean,
  ): Promise<AppleOrder | undefined> {
    let claimed: OpenOrder | undefined
    await this.#change(orders => {
      if (!isAllowed()) return orders
      const open = orders.filter(
        order =>
          order.productId === productId &&
          !order.transactionIdentifier &&
          (!account || account === shopAccount(order.userId)),
      )
      claimed =
        orders.find(order => isPaidBy(order, transactionIdentifier)) ??
        open.findLast(({ isCancelled }) => !isCancelled) ??
        open.at(-1)
      return orders.map(order => (order === claimed ? { ...order, transactionIdentifier } : order))
    })
    return withoutPurchase(claimed)
  }

  #change = (edit: (orders: OpenOrder[]) => OpenOrder[]) =>
    tryOrLog(log, 'orders not kept', () => this.#orders.change(edit))
}
