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

/** What the paying app says. That an order is paid counts only when the server says so. */
const OF_THE_APP = { success: undefined, failure: OrderStatus.PayFailure, cancel: OrderStatus.Canceled }

/** What is paid stays paid, whatever the app that takes the money said last. */
export function orderStatus(payStatus: OrderStatus, payResult?: PaymentResult['payResult']): OrderStatus {
  if (payStatus === OrderStatus.PaySucceed || payStatus === OrderStatus.SandboxCompleted) return payStatus
  return (payResult && OF_THE_APP[payResult]) ?? payStatus
}
