/** The server's `payStatus` of an order. */
export const OrderStatus = {
  Unknow: 0,
  Paying: 1,
  PaySucceed: 2,
  PayFailure: 3,
  Canceled: 4,
  /** Paid by a test account: nothing was charged or credited. */
  SandboxCompleted: 5,
} as const
export type OrderStatus = (typeof OrderStatus)[keyof typeof OrderStatus]
