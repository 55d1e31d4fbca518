import { makeAutoObservable } from 'mobx'
import type { PaymentResult } from '../../native/payments/alipay'
import { OrderStatus } from './OrderStatus'

/**
 * So often the server knows of no payment while people are back in the app: they have left the one that takes the money,
 * which doesn't always say so, and may go on there. The same order can't be paid twice.
 */
const UNPAID_FOR_LONG = 4

/** What the paying app says. That an order is paid counts only when the server says so. */
const OF_THE_APP = { success: undefined, failure: OrderStatus.PayFailure, cancel: OrderStatus.Canceled }

/** What is known of an order's payment: by the server, and by the app that takes the money. */
export class Payment {
  /** The server's. */
  payStatus: OrderStatus = OrderStatus.Unknow
  /** What the app said last. */
  payResult?: PaymentResult['payResult'] = undefined
  #answers = 0
  isLeftUnpaid = false

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** What is paid stays paid, whatever the app said last. */
  get status(): OrderStatus {
    const { payStatus, payResult } = this
    const isPaid = payStatus === OrderStatus.PaySucceed || payStatus === OrderStatus.SandboxCompleted
    return isPaid ? payStatus : ((payResult && OF_THE_APP[payResult]) ?? payStatus)
  }

  get hasFailed(): boolean {
    return this.status === OrderStatus.PayFailure || this.status === OrderStatus.Canceled
  }

  answered(payStatus: OrderStatus) {
    this.payStatus = payStatus
    this.isLeftUnpaid = ++this.#answers >= UNPAID_FOR_LONG && this.payResult !== 'success'
  }

  heard({ payResult }: PaymentResult) {
    this.payResult = payResult
    if (payResult === 'success') this.isLeftUnpaid = false
  }

  /** What came of the last attempt says nothing of this one. */
  beginAnew() {
    this.payStatus = OrderStatus.Paying
    this.payResult = undefined
    this.#answers = 0
    this.isLeftUnpaid = false
  }
}
