import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../core/background'
import { inTime } from '../../core/inTime'
import { MINUTE, SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import {
  isAwaited,
  isInRecords,
  keepOrder,
  newOrder,
  ordersInTheWay,
  settleOrder,
  type UnclearOrder,
  waitLonger,
} from '../../services/diamonds/unclearOrders'
import { Wallet } from '../../services/diamonds/Wallet'
import { isRefusal, NoAnswer, Refusal } from '../../services/requests/ApiResponse'
import { ResponseCode } from '../../services/requests/ResponseCode'
import { serverNow } from '../../services/requests/serverNow'
import { toastError, toastLong } from '../../services/Toast'
import { MD5 } from '../../services/values/HashUtil'
import { LoadingManager } from '../LoadingManager'
import type { Thing } from './things'

/** How a thing is ordered. */
export interface Order {
  /** In diamonds, as people were shown; 0 when something else pays. Nothing as long as nobody has said. */
  price: number | undefined
  /** What says the price: asked before the first order if need be, and anew after a refusal. */
  prices?: { known?(): Promise<unknown>; load(): Promise<unknown> }
  /** What has to be done before: an upload. When it fails, nothing is paid. */
  prepare?(): Promise<unknown>
  send(): Promise<unknown>
  /**
   * Where the thing itself can be looked up. Where that doesn't tell, the diamond records do.
   *
   * @param isAsWished the order in question had the same wish as this one
   */
  isThere?(isAsWished: boolean): Promise<boolean | undefined>
  /** Too few diamonds: leads to more. Without it people read what the server says. */
  poor?(): void
  /** Any other refusal that means more than its words. */
  refused?(refusal: unknown): void
}

/** Who presses again within this time means the same order; later they may want another one. */
const MEANS_THE_SAME = 10 * MINUTE

/** After an order without an answer. Nothing can be touched meanwhile, and pressing again looks, too. */
const LOOKS_FOR = 5 * SECOND

/** What people write isn't kept on the phone. */
const digest = ({ wish = '' }: Thing) => MD5(wish)

/** Nothing was refused, but people have to know. */
export class Notice extends Error {}

/**
 * Where a screen pays with diamonds. One order at a time, nothing can be touched meanwhile, and nothing is paid twice:
 * after an order without an answer it looks whether the thing is there, at once and whenever people press again. Only
 * when it can no longer come is another one sent.
 */
export class Till {
  readonly #loading: LoadingManager
  #hasEnded = false
  isBusy = false

  constructor(loading = new LoadingManager()) {
    this.#loading = loading
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Resolves with true once the thing is there or on its way. Everything else has been told. */
  async spend(thing: Thing, order: Order): Promise<boolean> {
    if (this.isBusy || this.#hasEnded) return false
    this.isBusy = true
    try {
      await this.#loading.covering(async () => {
        // Nobody orders at a price that they haven't seen. If nobody says it, the servers have the last word.
        if (order.price === undefined && (await order.prices?.known?.()) !== undefined)
          throw new Notice(t('common.text.price_arrived'))
        const hasCome = await this.#cameEarlier(thing, order).catch(error => {
          throw error instanceof NoAnswer ? new Notice(t('common.text.order_unconfirmed')) : error
        })
        if (!hasCome) await this.#order(thing, order)
      })
      return !this.#hasEnded
    } catch (error) {
      if (!this.#hasEnded) runInAction(() => this.#tell(error, order))
      return false
    } finally {
      Wallet.refresh()
      runInAction(() => {
        this.isBusy = false
      })
    }
  }

  /** Whether an earlier order has brought the thing. Fails as long as one still may. */
  async #cameEarlier(thing: Thing, { price = 0, isThere }: Order): Promise<boolean> {
    const names = [thing.name, thing.formerly]
    const { insteadOf = [] } = thing
    const unclear = await ordersInTheWay([...names, ...insteadOf], price)
    const lesser = unclear.find(order => insteadOf.includes(order.thing))
    if (lesser) {
      await this.#settle(lesser)
      throw new Notice(t('common.text.order_arrived'))
    }
    const earlier = unclear.find(order => names.includes(order.thing))
    const isAsWished = earlier?.wish === digest(thing)
    const isSeen = earlier && (await isThere?.(isAsWished))
    const hasCome = isSeen ?? earlier?.hasCome
    if (earlier && hasCome) {
      await this.#settle(earlier)
      const isSoon = earlier.price === price && serverNow() < earlier.sentAt + MEANS_THE_SAME
      if (thing.isOnly || (isAsWished && (isSeen || isSoon))) return true
      throw new Notice(t('common.text.order_arrived'))
    }
    // The records know an order by its price: a second one at this price has to wait, or nobody could tell them apart.
    if (unclear.some(order => isAwaited(order) && (order === earlier || !order.hasCome)))
      throw new Notice(t('common.text.order_unconfirmed'))
    if (earlier && hasCome === undefined) {
      await this.#settle(earlier)
      throw new Notice(t('common.text.order_uncertain'))
    }
    return false
  }

  async #order(thing: Thing, { price = 0, prepare, send, isThere }: Order): Promise<void> {
    await prepare?.()
    const order = await newOrder(thing.name, price, digest(thing))
    // The screen has closed. Kept now, this order would take the place of one that was sent since for the same thing.
    if (this.#hasEnded) return
    await keepOrder(order)
    if (this.#hasEnded) return settleOrder(order)
    try {
      await send()
    } catch (error) {
      if (!(error instanceof NoAnswer)) {
        await settleOrder(order)
        throw error
      }
      await waitLonger(order)
      const look = async () => (await isThere?.(true)) ?? isInRecords(order)
      if (!(await inTime(look(), LOOKS_FOR, () => error).catch(() => false)))
        throw error.hasWords ? error : new Notice(t('common.text.order_unconfirmed'))
    }
    await this.#settle(order)
  }

  /** People are told. Once the screen has closed nobody is: the order stays kept, so that the next press tells them. */
  async #settle(order: UnclearOrder) {
    if (!this.#hasEnded) await settleOrder(order)
  }

  #tell(error: unknown, { poor, refused = toastError, prices }: Order) {
    if (error instanceof Notice) toastLong(error.message)
    else if (poor && isRefusal(error, ResponseCode.DIAMONDS_INSUFFICIENT)) poor()
    else if (error instanceof Refusal) {
      refused(error)
      // It may cost something else by now, or be gone.
      if (prices) background(prices.load(), 'ask for the price anew')
    } else toastError(error)
  }

  end() {
    this.#hasEnded = true
    this.isBusy = false
    this.#loading.hide()
  }
}
