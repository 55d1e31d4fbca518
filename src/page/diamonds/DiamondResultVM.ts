import { makeAutoObservable, runInAction } from 'mobx'
import { MarketConfig } from '../../config/MarketConfig'
import { background } from '../../core/background'
import { Scope } from '../../core/Scope'
import { MINUTE, SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import type { PaymentResult } from '../../native/payments/alipay'
import { isIOS } from '../../native/platform'
import { PageStackTracker } from '../../navigation/PageStackTracker'
import { Router } from '../../navigation/Router'
import type { ScreenName, Screens } from '../../navigation/Screens'
import { Wallet } from '../../services/diamonds/Wallet'
import { Poller } from '../../services/Poller'
import { cardSheet, handToPaymentApp, onPayment } from '../../services/recharge/handToPaymentApp'
import { OrderStatus } from '../../services/recharge/OrderStatus'
import { firstFailure, Payment } from '../../services/recharge/Payment'
import { ApiClient } from '../../services/requests/ApiClient'
import { toast, toastError } from '../../services/Toast'
import { hasSecret } from './checkout/QuotedCheckout'

const KNOWN = Object.values(OrderStatus)

const POLL_INTERVAL = 3 * SECOND

/**
 * App Store purchases are credited before this page opens, so a status still unknown after a minute won't change soon.
 */
const APPLE_POLLING_TIME = MINUTE
/** Time-out of a single request, so that a lost one leaves time for others. */
const APPLE_TIMEOUT = 15 * SECOND

/** Polls the server for one diamond order until its payment has succeeded or failed. */
export class DiamondResultVM {
  readonly #props: Screens['DiamondResultPage']
  readonly #close: () => void
  readonly #poller = new Poller({ every: POLL_INTERVAL, onNotFound: () => this.#setUnconfirmed(true) })
  readonly #life = new Scope()
  readonly #isApple: boolean
  /** Milliseconds left for polling an App Store order; counts only while the page is in view. */
  #appleTimeLeft = APPLE_POLLING_TIME
  #isRepaying = false
  readonly #payment = new Payment()
  /** Polling was given up without a final status. */
  isUnconfirmed = false

  constructor(props: Screens['DiamondResultPage'], close: () => void) {
    this.#props = props
    this.#close = close
    this.#isApple = MarketConfig.isGlobal && isIOS && props.payType === 'applePay'
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get orderStatus(): OrderStatus {
    return this.#payment.status
  }

  get isOpen(): boolean {
    return this.orderStatus === OrderStatus.Unknow || this.orderStatus === OrderStatus.Paying
  }

  get hasFailed(): boolean {
    return this.#payment.hasFailed
  }

  get isInternational(): boolean {
    return this.#props.internationalUserId !== undefined
  }

  /** True if the same order can be paid again. */
  get canRepay(): boolean {
    const { payType, payInfo } = this.#props
    if (this.orderStatus === OrderStatus.Paying)
      return this.isInternational ? hasSecret(payInfo) : !!payInfo && this.#payment.isLeftUnpaid
    return this.hasFailed && !this.isInternational && payType !== 'applePay' && payType !== 'googlePay'
  }

  /** Without an order number there is nothing to ask the server for. */
  get canRefresh(): boolean {
    return this.isUnconfirmed && !!this.#props.orderNo
  }

  start() {
    this.#life.own(this.#poller.end)
    if (!this.#isApple) {
      this.#life.own(onPayment(this.#onPaymentResult))
      this.#poll().catch(firstFailure())
    }
    return this.#life.end
  }

  appeared() {
    if (this.#isApple && this.isOpen && !this.isUnconfirmed) this.#startPolling()
  }

  disappeared() {
    if (this.#isApple) this.#poller.stop('order')
  }

  refresh() {
    this.#appleTimeLeft = APPLE_POLLING_TIME
    this.#poll().catch(toastError)
  }

  onBack() {
    const { fromPage } = this.#props
    // The page may have closed meanwhile, or never been open: links can carry any page name.
    if (fromPage && PageStackTracker.getComponentId(fromPage)) Router.runPopToAction(fromPage as ScreenName)
    else this.#close()
  }

  async onRepay() {
    if (this.#isRepaying) return
    this.#isRepaying = true
    try {
      await (this.isInternational ? this.#repayAbroad() : this.#repay())
    } catch (error) {
      toastError(error)
    } finally {
      this.#isRepaying = false
    }
  }

  #startPolling = () => background(this.#poll(), 'asking for the order')

  #poll() {
    this.#setUnconfirmed(false)
    return this.#poller.poll('order', this.#ask)
  }

  #setUnconfirmed(isUnconfirmed: boolean) {
    runInAction(() => (this.isUnconfirmed = isUnconfirmed && this.isOpen))
  }

  #ask = async (signal: AbortSignal): Promise<boolean> => {
    if (!this.#props.orderNo || this.#appleTimeLeft <= 0) {
      this.#setUnconfirmed(true)
      return true
    }
    if (this.#isApple) await this.#readOfApple(signal)
    else await this.#read(signal)
    return this.#payment.isOver
  }

  async #readOfApple(signal: AbortSignal) {
    const askedAt = Date.now()
    try {
      await this.#read(signal, Math.min(this.#appleTimeLeft, APPLE_TIMEOUT))
    } finally {
      // Capped: the phone may have slept during the request.
      this.#appleTimeLeft -= Math.min(Date.now() - askedAt, APPLE_TIMEOUT) + POLL_INTERVAL
    }
  }

  /** Resolves with whether the server returned a known status. */
  async #read(signal?: AbortSignal, timeout?: number): Promise<boolean> {
    const { orderNo, callbacks } = this.#props
    const { data } = await ApiClient.query<{ payStatus?: unknown }>(
      '/api/badge/diamond/diamondRechargeOrder/query',
      { rechargeOrderNo: orderNo, params_encrypt: true },
      { timeout, signal },
    )
    const status = KNOWN.find(known => known === Number(data?.payStatus))
    if (status === undefined || this.#life.isEnded) return false
    this.#payment.setServerStatus(status)
    if (status === OrderStatus.PaySucceed) {
      // The page returns to a screen that may still show the old balance.
      Wallet.changed()
      callbacks?.onPaySuccess?.()
    }
    return true
  }

  #onPaymentResult = (result: PaymentResult) => {
    this.#payment.setAppResult(result)
    // Whatever the payment app says, only the server knows whether the order is paid.
    if (!this.#payment.isOver) this.#startPolling()
  }

  /** Answers to earlier questions would count for the new attempt. */
  #beginAnew() {
    this.#poller.stop('order')
    this.#payment.beginAnew()
  }

  async #repay() {
    const { payType, payInfo } = this.#props
    if (payType === 'stripe') return this.#repayByCard()
    if (payType !== 'alipay' && payType !== 'wechatPay') return
    if (!(await handToPaymentApp(payType, payInfo))) return
    this.#beginAnew()
    this.#life.after(POLL_INTERVAL, this.#startPolling)
  }

  async #repayByCard() {
    const { payInfo } = this.#props
    if (!hasSecret(payInfo)) return toast(t('diamondResult.toast.please_re_initiate_recharge'))
    this.#beginAnew()
    try {
      const result = await cardSheet.pay(payInfo)
      if (this.#life.isEnded) return
      if (result?.status === 'failed') return this.#onPaymentResult({ payResult: 'failure' })
      if (result?.status !== 'canceled') return
      toast(t('common.text.payment_canceled'))
      this.onBack()
    } catch {
      toast(t('diamondResult.toast.unable_to_reinitiate_payment_please'))
      this.#startPolling()
    }
  }

  async #repayAbroad() {
    const { payInfo } = this.#props
    // The order may have been paid meanwhile: without a fresh status the user isn't asked to pay again.
    if (!(await this.#read()) || !this.isOpen) return
    if (this.#payment.payStatus !== OrderStatus.Paying || !hasSecret(payInfo))
      return toast(t('diamondResult.toast.payment_status_is_unconfirmed_check'))
    const result = await cardSheet.pay(payInfo)
    if (result?.status === 'canceled') toast(t('common.text.payment_canceled'))
    if (result?.status === 'failed') toast(t('diamondResult.toast.the_checkout_failed_to_pull'))
    this.#startPolling()
  }
}
