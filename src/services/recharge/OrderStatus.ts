import type { PaymentResult } from '../../native/payments/alipay'

/** The server's `payStatus` of an order. */
export const OrderStatus = {
  Unknow: 0,
  Paying: 1,
  PaySucceed: 2,
  PayFailure: 3,
  Canceled: 4,
  /** A tester paid: nothing was charged, nothing credited. */
  SandboxCompleted: 5,
} as const
export type OrderStatus = (typeof OrderStatus)[keyof typeof OrderStatus]

/**
 * So often the server knows of no payment while people are back in the app: they have left the one that takes the money,
 * which doesn't always say so, and may go on there. The same order can't be paid twice.
 */
export const UNPAID_FOR_LONG = 4

/** What the paying app says. That an order is paid counts only when the server says so. */
const OF_THE_APP = { success: undefined, failure: OrderStatus.PayFailure, cancel: OrderStatus.Canceled }

/** What is paid stays paid, whatever the app that takes the money said last. */
export function orderStatus(payStatus: OrderStatus, payResult?: PaymentResult['payResult']): OrderStatus {
  if (payStatus === OrderStatus.PaySucceed || payStatus === OrderStatus.SandboxCompleted) return payStatus
  return (payResult && OF_THE_APP[payResult]) ?? payStatus
}
