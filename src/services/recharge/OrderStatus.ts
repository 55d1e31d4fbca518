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
