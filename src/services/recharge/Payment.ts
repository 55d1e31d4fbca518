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
  /** Replies of the server since the app's last word, or since the order was paid anew. */
  answers = 0
  isRepeated = false

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** What is paid stays paid, whatever the app said last. */
  get status(): OrderStatus {
    const { payStatus, payResult } = this
    const isPaid = payStatus === OrderStatus.PaySucceed || payStatus === OrderStatus.SandboxCompleted
    if (isPaid) return payStatus
    if (this.isInDoubt && this.answers < UNPAID_FOR_LONG) return OrderStatus.Paying
    return (payResult && OF_THE_APP[payResult]) ?? payStatus
  }

  /** The server's "failed" may be about the try before, or older than the app's "success": polling goes on. */
  get isInDoubt(): boolean {
    const { payStatus, payResult, isRepeated } = this
    const isFailure = payStatus === OrderStatus.PayFailure || payStatus === OrderStatus.Canceled
    return isFailure && (payResult ? payResult === 'success' : isRepeated)
  }

  get isLeftUnpaid(): boolean {
    return this.answers >= UNPAID_FOR_LONG && this.payResult !== 'success'
  }

  get hasFailed(): boolean {
    return this.status === OrderStatus.PayFailure || this.status === OrderStatus.Canceled
  }

  answered(payStatus: OrderStatus) {
    this.payStatus = payStatus
    this.answers++
  }

  heard({ payResult }: PaymentResult) {
    this.payResult = payResult
    this.answers = 0
  }

  /** What came of the last attempt says nothing of this one. */
  beginAnew() {
    this.payStatus = OrderStatus.Paying
    this.payResult = undefined
    this.answers = 0
    this.isRepeated = true
  }
}
