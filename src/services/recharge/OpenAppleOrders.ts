import { createLog } from '../../core/log'
import type { KeyValueStorage } from '../../native/files/storage'
import type { UnfinishedReceipt } from '../../native/payments/appleIap'
import { StoredValue } from '../saved/StoredValue'
import { quietly } from './reportRetries'
import { shopAccount } from './shopAccount'

const log = createLog('OpenAppleOrders')

/** An order whose purchase has begun. */
export interface AppleOrder {
  userId: string
  orderNo: string
  /** The order as the App Store's side knows it. */
  channelNo: string
}

interface OpenOrder extends AppleOrder {
  productId: string
  /** Its purchase, once there is one. */
  transactionIdentifier?: string
  /** Its sheet was closed; the shop may have taken the money all the same. */
  isCancelled?: boolean
}

/** More purchases of one thing aren't cut short on one phone. */
const MOST = 20

/** Of a kind the newest are enough: any of them will do for a purchase that nobody has claimed. */
const kindOf = ({ userId, productId, transactionIdentifier, isCancelled }: OpenOrder) =>
  [userId, productId, !!transactionIdentifier, !!isCancelled].join()

const newestOfEachKind = (orders: OpenOrder[]) =>
  orders.filter((order, at) => {
    const newer = orders.slice(at + 1).filter(other => kindOf(other) === kindOf(order))
    return newer.length < MOST
  })

/** Remembers whose a purchase is: the older interface of the App Store doesn't say which order a receipt is for. */
export class OpenAppleOrders {
  readonly #orders: StoredValue<OpenOrder[]>

  constructor(storage: Pick<KeyValueStorage, 'getItem' | 'setItem'>) {
    this.#orders = new StoredValue(storage, 'key_global_apple_open_orders_v1', stored =>
      Array.isArray(stored) ? stored : [],
    )
  }

  add = (order: AppleOrder, productId: string) =>
    this.#change(orders => newestOfEachKind([...orders, { ...order, productId }]))

  mark = (orderNo: string, fields: Pick<OpenOrder, 'transactionIdentifier' | 'isCancelled'>) =>
    this.#change(orders => orders.map(order => (order.orderNo === orderNo ? { ...order, ...fields } : order)))

  /**
   * The order of a purchase: its own, or the payer's newest for the same thing that has no purchase yet. One that has
   * failed counts, too: somebody may have been asked for the money, and agree later.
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
        orders.find(order => order.transactionIdentifier === transactionIdentifier) ??
        open.findLast(({ isCancelled }) => !isCancelled) ??
        open.at(-1)
      return orders.map(order => (order === claimed ? { ...order, transactionIdentifier } : order))
    })
    return claimed && { userId: claimed.userId, orderNo: claimed.orderNo, channelNo: claimed.channelNo }
  }

  #change = (edit: (orders: OpenOrder[]) => OpenOrder[]) =>
    quietly(log, 'orders not kept', () => this.#orders.change(edit))
}
