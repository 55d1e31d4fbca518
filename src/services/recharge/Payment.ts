import { makeAutoObservable } from 'mobx'
import type { PaymentResult } from '../../native/payments/alipay'
import { mayBeStale } from '../RecentWrite'
import { Refusal } from '../requests/ApiResponse'
import { toastLoadError } from '../Toast'
import { OrderStatus } from './OrderStatus'

/**
 * Number of server replies without a payment after which the user may pay again. Payment apps don't always report that
 * the user left without paying. Paying again is safe: the server doesn't accept two payments for one order.
 */
const UNPAID_REPLIES = 4

/**
 * The status for each result that a payment app reports. Success maps to undefined: only the server can confirm a
 * payment.
 */
const APP_RESULTS = { success: undefined, failure: OrderStatus.PayFailure, cancel: OrderStatus.Canceled }

/** Combines what the server and the payment app report about one order. */
export class Payment {
  /** Last status from the server. */
  payStatus: OrderStatus = OrderStatus.Unknow
  /** Last result from the payment app. */
  payResult?: PaymentResult['payResult'] = undefined
  /** Server replies since the payment app's last result, or since the last attempt to pay began. */
  replies = 0
  isRepeated = false

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Once the server has confirmed the payment, results of the payment app no longer count. */
  get status(): OrderStatus {
    const { payStatus, payResult } = this
    const isPaid = payStatus === OrderStatus.PaySucceed || payStatus === OrderStatus.SandboxCompleted
    if (isPaid) return payStatus
    if (this.isInDoubt && this.replies < UNPAID_REPLIES) return OrderStatus.Paying
    return (payResult && APP_RESULTS[payResult]) ?? payStatus
  }

  /**
   * True while a failure from the server may be outdated: it may belong to the previous attempt, or be older than the
   * payment app's success. Polling continues.
   */
  get isInDoubt(): boolean {
    const { payStatus, payResult, isRepeated } = this
    const isFailure = payStatus === OrderStatus.PayFailure || payStatus === OrderStatus.Canceled
    return isFailure && (payResult ? payResult === 'success' : isRepeated)
  }

  /**
   * The server's status is final, which ends the polling. Payment apps also report a failure while they don't know the
   * outcome, or if the order was paid before. The server's own failure may be that of an earlier card.
   */
  get isOver(): boolean {
    const isSettled = this.payStatus > OrderStatus.Paying && !this.isInDoubt
    return isSettled && (!this.hasFailed || this.replies >= UNPAID_REPLIES)
  }

  get isLeftUnpaid(): boolean {
    return this.replies >= UNPAID_REPLIES && this.payResult !== 'success'
  }

  get hasFailed(): boolean {
    return this.status === OrderStatus.PayFailure || this.status === OrderStatus.Canceled
  }

  setServerStatus(payStatus: OrderStatus) {
    this.payStatus = payStatus
    this.replies++
  }

  setAppResult({ payResult }: PaymentResult) {
    this.payResult = payResult
    this.replies = 0
  }

  /** Discards the results of the previous attempt. */
  beginAnew() {
    this.payStatus = OrderStatus.Paying
    this.payResult = undefined
    this.replies = 0
    this.isRepeated = true
  }
}

/** Call when an order is opened. The returned function tells why the first question about it failed. */
export function firstFailure() {
  const isNew = mayBeStale()
  return (error: unknown) => {
    // Servers that are behind don't know a new order yet.
    if (!isNew || !(error instanceof Refusal)) toastLoadError(error)
  }
}
