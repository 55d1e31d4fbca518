import { makeAutoObservable } from 'mobx'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { PaymentResult } from '../../../native/payments/alipay'
import type { Screens } from '../../../navigation/Screens'
import { Poller } from '../../../services/Poller'
import { handToPaymentApp, onPayment } from '../../../services/recharge/handToPaymentApp'
import { OrderStatus } from '../../../services/recharge/OrderStatus'
import { firstFailure, Payment } from '../../../services/recharge/Payment'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toastError } from '../../../services/Toast'

const POLL_INTERVAL = 3 * SECOND

/** Other numbers of the server count as unknown. */
const KNOWN = [OrderStatus.Paying, OrderStatus.PaySucceed, OrderStatus.PayFailure, OrderStatus.Canceled]

/** Polls the payment of a badge's order until it is paid, failed or cancelled. */
export class BadgeOrder {
  readonly #payment = new Payment()
  readonly #order: Screens['TolviOrderResultPage']
  readonly #life = new Scope()
  /** Goes on after any number of refusals: the app has placed the order itself, so the servers know it. */
  readonly #poller = new Poller({ every: POLL_INTERVAL })

  constructor(order: Screens['TolviOrderResultPage']) {
    this.#order = order
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    this.#life.own(this.#poller.end)
    this.#life.own(onPayment(this.handlePayResult))
    this.#poller.poll('order', this.#query).catch(firstFailure())
    return this.#life.end
  }

  /** The page was opened without a number. */
  get isUnknown(): boolean {
    return !this.#order.orderNo
  }

  get orderStatus(): OrderStatus {
    return this.#payment.status
  }

  /** True when the order can be paid again. */
  get canRepay(): boolean {
    const { hasFailed, isLeftUnpaid } = this.#payment
    return hasFailed || (this.orderStatus === OrderStatus.Paying && isLeftUnpaid)
  }

  #follow = () => background(this.#poller.poll('order', this.#query), 'asking for the order')

  /** Returns true to end the polling. */
  #query = async (signal: AbortSignal): Promise<boolean> => {
    const { orderNo } = this.#order
    if (!orderNo) return true
    const { data } = await ApiClient.query<{ payStatus?: unknown }>(
      '/api/badge/iosAudit/order/query',
      { orderNo, params_encrypt: true },
      { signal },
    )
    this.#payment.setServerStatus(KNOWN.find(known => known === data?.payStatus) ?? OrderStatus.Unknow)
    return this.#payment.isOver
  }

  handlePayResult(result: PaymentResult) {
    this.#payment.setAppResult(result)
    this.#follow()
  }

  async onRepay() {
    const { payType, payInfo } = this.#order
    try {
      if (!(await handToPaymentApp(payType, payInfo))) return
      // Answers to earlier questions would count for the new attempt.
      this.#poller.stop('order')
      this.#payment.beginAnew()
      this.#life.after(POLL_INTERVAL, this.#follow)
    } catch (error) {
      toastError(error)
    }
  }
}
