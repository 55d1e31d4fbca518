import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { PaymentResult } from '../../../native/payments/alipay'
import type { Screens } from '../../../navigation/Screens'
import { handToPaymentApp, onPayment } from '../../../services/recharge/handToPaymentApp'
import { OrderStatus, orderStatus, UNPAID_FOR_LONG } from '../../../services/recharge/OrderStatus'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toastError } from '../../../services/Toast'
import { Watch } from '../../../services/Watch'

const ASK_EVERY = 3 * SECOND

/** The server has other numbers for a badge, which say nothing yet. */
const KNOWN = [OrderStatus.Paying, OrderStatus.PaySucceed, OrderStatus.PayFailure, OrderStatus.Canceled]

/** Follows the payment of an order (polling) until the server knows its end. */
export class BadgeOrder {
  payStatus: OrderStatus = OrderStatus.Unknow
  /** What the app that takes the money said last. */
  payResult?: PaymentResult['payResult'] = undefined
  /** So often the server has said that nobody has paid yet. */
  unpaidAnswers = 0
  readonly #order: Screens['TolviOrderResultPage']
  readonly #life = new Scope()
  readonly #watch = new Watch({ every: ASK_EVERY })

  constructor(order: Screens['TolviOrderResultPage']) {
    this.#order = order
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    this.#life.own(this.#watch.end)
    this.#life.own(onPayment(this.handlePayResult))
    this.#watch.follow('order', this.#query).catch(toastError)
    return this.#life.end
  }

  /** There's nothing to ask for. */
  get isUnknown(): boolean {
    return !this.#order.orderNo
  }

  get orderStatus(): OrderStatus {
    return orderStatus(this.payStatus, this.payResult)
  }

  /** Whether the same order can be paid once more. */
  get canRepay(): boolean {
    const isLeftUnpaid = this.payResult !== 'success' && this.unpaidAnswers >= UNPAID_FOR_LONG
    const { Paying, PayFailure, Canceled } = OrderStatus
    return this.orderStatus === Paying
      ? isLeftUnpaid
      : this.orderStatus === PayFailure || this.orderStatus === Canceled
  }

  #follow = () => background(this.#watch.follow('order', this.#query), 'asking for the order')

  /** True once the server knows the end. It may hear of a payment later than this phone. */
  #query = async (signal: AbortSignal): Promise<boolean> => {
    if (this.isUnknown) return true
    const { orderNo } = this.#order
    const { data } = await ApiClient.doPostRequest<{ payStatus?: unknown }>(
      '/api/badge/iosAudit/order/query',
      { orderNo, params_encrypt: true },
      undefined,
      signal,
    )
    const status = KNOWN.find(known => known === data?.payStatus) ?? OrderStatus.Unknow
    runInAction(() => {
      this.payStatus = status
      this.unpaidAnswers++
    })
    return status === OrderStatus.PaySucceed || (status > OrderStatus.Paying && this.payResult !== 'success')
  }

  handlePayResult({ payResult }: PaymentResult) {
    this.payResult = payResult
    this.#follow()
  }

  async onRepay() {
    const { payType, payInfo } = this.#order
    try {
      if (!(await handToPaymentApp(payType, payInfo))) return
      // What came of the last attempt says nothing of this one.
      runInAction(() => {
        this.payResult = undefined
        this.payStatus = OrderStatus.Paying
        this.unpaidAnswers = 0
      })
      this.#life.after(ASK_EVERY, this.#follow)
    } catch (error) {
      toastError(error)
    }
  }
}
