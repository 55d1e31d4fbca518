import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { AlipayBridge, type PaymentResult } from '../../../native/payments/alipay'
import type { Screens } from '../../../navigation/Screens'
import { handToPaymentApp } from '../../../services/recharge/handToPaymentApp'
import { OrderStatus, orderStatus } from '../../../services/recharge/OrderStatus'
import { WechatPayBridge } from '../../../services/recharge/WechatPayBridge'
import { ApiClient } from '../../../services/requests/ApiClient'
import { Refusal } from '../../../services/requests/ApiResponse'
import { toastError } from '../../../services/Toast'
import { Watch } from '../../../services/Watch'

const ASK_EVERY = 3 * SECOND

/** The server has other numbers for a badge, which say nothing yet. */
const KNOWN = [OrderStatus.Paying, OrderStatus.PaySucceed, OrderStatus.PayFailure, OrderStatus.Canceled]

/** Follows the payment of an order until the server knows its end. */
export class BadgeOrder {
  payStatus: OrderStatus = OrderStatus.Unknow
  /** What the app that takes the money said last. */
  payResult?: PaymentResult['payResult'] = undefined
  /** The server knows no such order. */
  isUnknown = false
  readonly #order: Screens['TolviOrderResultPage']
  readonly #life = new Scope()
  readonly #watch = new Watch({ every: ASK_EVERY })

  constructor(order: Screens['TolviOrderResultPage']) {
    this.#order = order
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    this.#life.own(this.#watch.end)
    this.#life.own(AlipayBridge.onResult(this.handlePayResult))
    this.#life.own(WechatPayBridge.onPayment(this.handlePayResult))
    background(this.#begin(), 'asking for the order')
    return this.#life.end
  }

  get orderStatus(): OrderStatus {
    return orderStatus(this.payStatus, this.payResult)
  }

  async #begin() {
    try {
      if (await this.#query()) return
    } catch (error) {
      if (error instanceof Refusal || !this.#order.orderNo)
        return runInAction(() => {
          this.isUnknown = true
        })
      toastError(error)
    }
    this.#follow()
  }

  #follow() {
    if (!this.#life.isEnded) this.#watch.until('order', this.#query)
  }

  /** True once the server knows the end. */
  #query = async (): Promise<boolean> => {
    const { orderNo } = this.#order
    const { data } = await ApiClient.doPostRequest<{ payStatus?: unknown }>(
      '/api/badge/iosAudit/order/query',
      { orderNo, params_encrypt: true },
    )
    const status = KNOWN.find(known => known === data?.payStatus) ?? OrderStatus.Unknow
    runInAction(() => {
      this.payStatus = status
    })
    return status > OrderStatus.Paying
  }

  handlePayResult({ payResult }: PaymentResult) {
    this.payResult = payResult
    this.#follow()
  }

  async onRepay() {
    const { payType, payInfo } = this.#order
    try {
      if (!(await handToPaymentApp(payType, payInfo)) || this.#life.isEnded) return
      // What came of the last attempt says nothing of this one.
      runInAction(() => {
        this.payResult = undefined
        this.payStatus = OrderStatus.Paying
      })
      this.#follow()
    } catch (error) {
      toastError(error)
    }
  }
}
