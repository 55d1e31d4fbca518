import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../core/background'
import { MINUTE } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { LoadingManager } from '../LoadingManager'
import { isRefusal, NoAnswer, Refusal } from '../requests/ApiResponse'
import { checkOutcome } from '../requests/checkOutcome'
import { ResponseCode } from '../requests/ResponseCode'
import { serverNow } from '../requests/serverNow'
import { toastError, toastLong } from '../Toast'
import { MD5 } from '../values/HashUtil'
import type { PaidItem } from './paidItems'
import { earlierOrders, newOrder, outcomeOf, type PaidOrder, paidOrders } from './paidOrders'
import { Wallet } from './Wallet'

/** How a thing is ordered. */
export interface Order {
  /**
   * Returns the price on the screen, in diamonds: 0 if something else pays, undefined while unknown. Nothing is ordered
   * if it changes after the press. Who waits for something between press and `purchase`, such as an upload, returns the
   * price at the press.
   */
  price(): number | undefined
  /**
   * The source of the price: `ensureLoaded` loads a missing one before the order, `load` a fresh one after a refusal. `reason`
   * is why `ensureLoaded` found none, unless the user has been told.
   */
  prices?: { ensureLoaded?(): Promise<unknown>; load(): Promise<unknown>; reason?: string }
  /**
   * Needed if the request doesn't name the price, since the server then takes any: brings the server's price to the
   * screen. Resolves with false after telling the user why that failed, or rejects.
   */
  confirmPrice?(): Promise<boolean>
  /**
   * Asks the server, right before each order, whether the thing has come since the user was shown the price: another
   * phone of theirs may have bought it. Then it isn't ordered; what can be made again is ordered by the next press. If
   * this fails, the order goes out. Left out where a second order does no harm.
   */
  wasBoughtMeanwhile?(): Promise<boolean>
  /** Runs before the order, such as an upload. If it rejects, nothing is ordered. */
  prepare?(): Promise<unknown>
  send(): Promise<unknown>
  /**
   * Asks the server whether the thing was delivered. If it resolves with undefined, or the server refuses to answer, the
   * diamond records decide.
   *
   * @param isAsWished whether the order being checked has the same `wish` as this one
   */
  wasDelivered?(isAsWished: boolean): Promise<boolean | undefined>
  /** Called if the order got no response: the server may have taken it. */
  onUnanswered?(): void
  /** The screen itself shows that this order may still go through; by default a toast does. */
  isFollowed?: boolean
  /** Called if the user has too few diamonds, to offer more. Without it the server's message is shown. */
  onInsufficientDiamonds?(): void
  /** Handles other refusals; by default their message is shown. */
  onRefused?(refusal: unknown): void
}

/**
 * If an unanswered order turns out delivered, a tap within this time counts as the same order; later the user may want
 * another one.
 */
const SAME_ORDER_WITHIN = 10 * MINUTE

/** A hash, because user text isn't stored on the phone. */
const digest = ({ wish = '' }: PaidItem) => MD5(wish)

/** Stops an order that the server hasn't refused. Has a message unless the user has been told why. */
export class Notice extends Error {}

/**
 * Sells things for diamonds on one screen. Runs one order at a time under a blocking spinner, and never pays twice:
 * after an order without a response it checks whether the thing was delivered, at once and on each further tap. It
 * orders again only when the first order can no longer go through.
 */
export class Checkout {
  readonly #loading: LoadingManager
  #hasEnded = false
  isBusy = false

  constructor(loading = new LoadingManager()) {
    this.#loading = loading
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Resolves with true if the thing was delivered or is being made. Otherwise the user has been told why. */
  async purchase(paidItem: PaidItem, order: Order): Promise<boolean> {
    if (this.isBusy || this.#hasEnded) return false
    this.isBusy = true
    const price = order.price()
    try {
      await this.#loading.showWhile(async () => {
        if (price === undefined) {
          const isKnown = (await order.prices?.ensureLoaded?.()) !== undefined
          throw new Notice(isKnown ? t('common.text.price_arrived') : order.prices?.reason)
        }
        // Beside the diamond records, which are needed anyway.
        const isBought = order.wasBoughtMeanwhile?.().catch(() => false)
        const hasCome = await this.#cameEarlier(paidItem, order, price).catch(error => {
          throw error instanceof NoAnswer ? new Notice(t('common.text.order_unconfirmed')) : error
        })
        if (!hasCome) await this.#order(paidItem, order, price, isBought)
      })
      return !this.#hasEnded
    } catch (error) {
      if (!this.#hasEnded) runInAction(() => this.#tell(error, order))
      return false
    } finally {
      Wallet.changed()
      runInAction(() => (this.isBusy = false))
    }
  }

  /**
   * Resolves with whether an earlier order delivered the thing. Throws a notice while one at this price may still go
   * through, and if the user has to hear of one before ordering again.
   */
  async #cameEarlier(paidItem: PaidItem, { wasDelivered }: Order, price: number): Promise<boolean> {
    const { name, insteadOf = [], isOneTime } = paidItem
    for (const earlier of await earlierOrders([name, ...insteadOf], price)) {
      const isSame = earlier.thing === name
      const isHeld = insteadOf.includes(earlier.thing)
      const isAsWished = earlier.wish === digest(paidItem)
      const outcome = await outcomeOf(earlier, async () =>
        isSame ? wasDelivered?.(isAsWished) : isHeld || undefined,
      )
      if (outcome === 'pending') throw new Notice(t('common.text.order_unconfirmed'))
      // The outcome of something else waits for the next tap there.
      if (outcome !== 'failed' && !isSame && !isHeld) continue
      await this.#settle(earlier)
      if (outcome === 'failed') continue
      if (outcome === 'unknown') throw new Notice(t('common.text.order_uncertain'))
      const isSoon = earlier.price === price && serverNow() < earlier.sentAt + SAME_ORDER_WITHIN
      if (isSame && (isOneTime || (isAsWished && isSoon))) return true
      throw new Notice(t('common.text.order_arrived'))
    }
    return false
  }

  async #order(paidItem: PaidItem, details: Order, price: number, isBought?: Promise<boolean>) {
    const { prepare, confirmPrice, send, wasDelivered, isFollowed } = details
    await prepare?.()
    const [unsent, hasCome, isConfirmed] = await Promise.all([
      newOrder(paidItem.name, price, digest(paidItem)),
      isBought,
      confirmPrice?.(),
    ])
    if (hasCome && paidItem.isOneTime) return
    if (hasCome) throw new Notice(t('common.text.order_arrived'))
    if (isConfirmed === false) throw new Notice()
    // The screen has closed. Storing this order now would replace a newer one for the same thing.
    if (this.#hasEnded) return
    const order = await paidOrders.keep(unsent)
    if (this.#hasEnded || details.price() !== price) {
      await paidOrders.remove(order)
      throw new Notice(t('common.text.price_arrived'))
    }
    try {
      await send()
    } catch (error) {
      if (!(error instanceof NoAnswer)) {
        await paidOrders.remove(order)
        throw error
      }
      details.onUnanswered?.()
      await paidOrders.waitLonger(order)
      const isThere = async () => (await outcomeOf(order, async () => wasDelivered?.(true))) === 'delivered'
      // If this fails, the next tap checks again.
      if (!(await checkOutcome(error, isThere).catch(() => false)))
        throw error.isExplained ? error : new Notice(isFollowed ? '' : t('common.text.order_unconfirmed'))
    }
    await this.#settle(order)
  }

  /** After the screen has closed the order stays stored, so that the next tap can report its outcome. */
  async #settle(order: PaidOrder) {
    if (!this.#hasEnded) await paidOrders.remove(order)
  }

  #tell(error: unknown, { onInsufficientDiamonds, onRefused = toastError, prices }: Order) {
    if (error instanceof Notice) toastLong(error.message)
    else if (error instanceof Refusal) {
      if (onInsufficientDiamonds && isRefusal(error, ResponseCode.DIAMONDS_INSUFFICIENT))
        onInsufficientDiamonds()
      else onRefused(error)
      // The price may have changed, or the thing may no longer be sold.
      if (prices) background(prices.load(), 'ask for the price anew')
    } else toastError(error)
  }

  end() {
    this.#hasEnded = true
    this.isBusy = false
    this.#loading.hide()
  }
}
