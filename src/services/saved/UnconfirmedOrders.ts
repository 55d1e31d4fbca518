import { createLog } from '../../core/log'
import { DAY, MINUTE, SECOND } from '../../core/time'
import { storage } from '../../native/files/storage'
import type { StoredKey } from '../../native/files/storedKeys'
import { UserCenter } from '../account/UserCenter'
import { serverNow } from '../requests/serverNow'
import { StoredValue } from './StoredValue'

const log = createLog('UnconfirmedOrders')

/** An order whose outcome the user doesn't know yet. All times are the server's. */
export interface UnconfirmedOrder {
  owner: string
  /** Name of what was ordered, the same for each attempt. */
  thing: string
  /** Shortly before the request. */
  sentAt: number
  /** Until then a slow server may still carry out the order. */
  awaitedUntil: number
}

/** Covers the longest request plus a minute, in case the app is killed before the response. */
const AWAITED = 90 * SECOND
const AWAITED_WITHOUT_ANSWER = MINUTE
/** After a day the user knows what has arrived, and there would be many records to search. */
const MAX_AGE = DAY

export const isAwaited = ({ awaitedUntil }: UnconfirmedOrder) => awaitedUntil > serverNow()

const isForSame = (one: UnconfirmedOrder, other: UnconfirmedOrder) =>
  one.owner === other.owner && one.thing === other.thing

const isSame = (one: UnconfirmedOrder, other: UnconfirmedOrder) =>
  isForSame(one, other) && one.sentAt === other.sentAt

const isForgotten = ({ sentAt }: UnconfirmedOrder) => sentAt < serverNow() - MAX_AGE

/** Stores orders from before they are sent until the user is told their outcome, for all accounts on this phone. */
export class UnconfirmedOrders<Order extends UnconfirmedOrder> {
  readonly #stored: StoredValue<Order[]>
  /** Orders that couldn't be written, for instance on a full phone. Kept in memory, so that buying still works. */
  #unsaved?: string

  constructor(key: StoredKey) {
    const place = {
      getItem: async () => this.#unsaved ?? storage.getItem(key),
      setItem: async (_key: StoredKey, value: string) => {
        this.#unsaved = await storage.setItem(key, value).then(
          () => undefined,
          () => value,
        )
      },
    }
    this.#stored = new StoredValue<Order[]>(place, key, value => (Array.isArray(value) ? value : []))
  }

  /** Returns this user's orders. */
  async read(): Promise<Order[]> {
    const owner = UserCenter.userId()
    return (await this.#stored.read()).filter(order => order.owner === owner && !isForgotten(order))
  }

  /** Stores an order right before it is sent, in place of older ones for the same thing. */
  async keep(sent: Omit<Order, 'awaitedUntil'>): Promise<Order> {
    const order = { ...sent, awaitedUntil: serverNow() + AWAITED } as Order
    await this.#stored.change(orders => [
      ...orders.filter(other => !isForSame(order, other) && !isForgotten(other)),
      order,
    ])
    return order
  }

  /** Called when the request got no response: the server may still carry out the order. */
  waitLonger = (order: Order) =>
    this.#stored.change(orders =>
      orders.map(other =>
        isSame(order, other) ? { ...other, awaitedUntil: serverNow() + AWAITED_WITHOUT_ANSWER } : other,
      ),
    )

  /**
   * Deletes an order, in the step that shows the user its outcome: who hasn't seen it presses again, and would pay
   * twice. A newer order for the same thing stays.
   */
  remove = (order: Order) =>
    this.#stored
      .change(orders => orders.filter(other => !isSame(order, other)))
      .catch(error => log.warn('an order stays unclear', { error }))
}
