import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../core/background'
import { MINUTE, SECOND } from '../../core/time'
import { withTimeout } from '../../core/withTimeout'
import { t } from '../../i18n/KeyedI18n'
import {
  blockingOrders,
  isAwaited,
  isInRecords,
  keepOrder,
  newOrder,
  settleOrder,
  type UnconfirmedOrder,
  waitLonger,
} from '../../services/diamonds/unconfirmedOrders'
import { Wallet } from '../../services/diamonds/Wallet'
import { isRefusal, NoAnswer, Refusal } from '../../services/requests/ApiResponse'
import { checkOutcome } from '../../services/requests/checkOutcome'
import { ResponseCode } from '../../services/requests/ResponseCode'
import { serverNow } from '../../services/requests/serverNow'
import { toastError, toastLong } from '../../services/Toast'
import { MD5 } from '../../services/values/HashUtil'
import { LoadingManager } from '../LoadingManager'
import type { PaidItem } from './paidItems'

/** How a thing is ordered. */
export interface Order {
  /**
   * Returns the price on the screen, in diamonds: 0 if something else pays, undefined while unknown. Nothing is ordered
   * if it changes after the press.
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
   * phone of theirs may have bought it. Then it isn't ordered; what can be made again is ordered by the next press.
   * 'final' means that it can't. If this fails or takes long, the order goes out. Left out where a second order does no
   * harm.
   */
  wasBoughtMeanwhile?(): Promise<boolean | 'final'>
  /** Runs before the order, such as an upload. If it rejects, nothing is ordered. */
  prepare?(): Promise<unknown>
  send(): Promise<unknown>
  /**
   * Asks the server whether the thing was delivered. If it resolves with undefined, the diamond records decide.
   * 'final' means delivered and no longer for sale: the order counts even if the wish has changed since.
   *
   * @param isAsWished whether the order being checked has the same `wish` as this one
   */
  wasDelivered?(isAsWished: boolean): Promise<boolean | 'final' | undefined>
  /** The screen itself shows that this order may still go through; by default a toast does. */
  isFollowed?: boolean
  /** Called if the user has too few diamonds, to offer more. Without it the server's message is shown. */
  onInsufficientDiamonds?(): void
  /** Handles other refusals; by default their message is shown. */
  onRefused?(refusal: unknown): void
}

/** Longest wait for the question whether a thing has come since. */
const MAX_WAIT = 5 * SECOND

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
        const comeSince =
          order.wasBoughtMeanwhile &&
          withTimeout(order.wasBoughtMeanwhile(), MAX_WAIT, () => new Error('no answer')).catch(() => false)
        const hasCome = await this.#cameEarlier(paidItem, order, price).catch(error => {
          throw error instanceof NoAnswer ? new Notice(t('common.text.order_unconfirmed')) : error
        })
        if (!hasCome) await this.#order(paidItem, order, price, comeSince)
      })
      return !this.#hasEnded
    } catch (error) {
      if (!this.#hasEnded) runInAction(() => this.#tell(error, order))
      return false
    } finally {
      Wallet.refresh()
      runInAction(() => (this.isBusy = false))
    }
  }

  /** Resolves with whether an earlier order delivered the thing. Rejects while one still may. */
  async #cameEarlier(paidItem: PaidItem, { wasDelivered }: Order, price: number): Promise<boolean> {
    const names = [paidItem.name, paidItem.legacyName]
    const { insteadOf = [] } = paidItem
    const unclear = await blockingOrders([...names, ...insteadOf], price)
    const lesser = unclear.find(order => insteadOf.includes(order.thing))
    if (lesser) {
      await this.#settle(lesser)
      throw new Notice(t('common.text.order_arrived'))
    }
    const earlier = unclear.find(order => names.includes(order.thing))
    const isAsWished = earlier?.wish === digest(paidItem)
    const isSeen = earlier && (await wasDelivered?.(isAsWished))
    const hasCome = isSeen ?? earlier?.hasCome
    if (earlier && hasCome) {
      await this.#settle(earlier)
      const isSoon = earlier.price === price && serverNow() < earlier.sentAt + SAME_ORDER_WITHIN
      if (paidItem.isOneTime || isSeen === 'final' || (isAsWished && (isSeen || isSoon))) return true
      throw new Notice(t('common.text.order_arrived'))
    }
    // The diamond records identify an order only by its price, so a second order at the same price has to wait.
    if (unclear.some(order => isAwaited(order) && (order === earlier || !order.hasCome)))
      throw new Notice(t('common.text.order_unconfirmed'))
    if (earlier && hasCome === undefined) {
      await this.#settle(earlier)
      throw new Notice(t('common.text.order_uncertain'))
    }
    return false
  }

  async #order(
    paidItem: PaidItem,
    details: Order,
    price: number,
    comeSince?: Promise<boolean | 'final'>,
  ): Promise<void> {
    const { prepare, confirmPrice, send, wasDelivered, isFollowed } = details
    await prepare?.()
    const [order, hasCome, isConfirmed] = await Promise.all([
      newOrder(paidItem.name, price, digest(paidItem)),
      comeSince,
      confirmPrice?.(),
    ])
    if (hasCome === 'final') return
    if (hasCome) throw new Notice(t('common.text.order_arrived'))
    if (isConfirmed === false) throw new Notice()
    // The screen has closed. Storing this order now would replace a newer one for the same thing.
    if (this.#hasEnded) return
    await keepOrder(order)
    if (this.#hasEnded || details.price() !== price) {
      await settleOrder(order)
      throw new Notice(t('common.text.price_arrived'))
    }
    try {
      await send()
    } catch (error) {
      if (!(error instanceof NoAnswer)) {
        await settleOrder(order)
        throw error
      }
      await waitLonger(order)
      const look = async () => (await wasDelivered?.(true)) ?? isInRecords(order)
      // If this fails, the next tap checks again.
      if (!(await checkOutcome(error, look).catch(() => false)))
        throw error.isExplained ? error : new Notice(isFollowed ? '' : t('common.text.order_unconfirmed'))
    }
    await this.#settle(order)
  }

  /** After the screen has closed the order stays stored, so that the next tap can report its outcome. */
  async #settle(order: UnconfirmedOrder) {
    if (!this.#hasEnded) await settleOrder(order)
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
