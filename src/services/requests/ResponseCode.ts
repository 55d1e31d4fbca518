/** The server's codes that callers tell apart by name. */
export const ResponseCode = {
  Ok: 0,
  Ok_: 200,
  /** Asked too often for a verification code; the one sent earlier is still good. */
  SMS_HIGH_QUANTITY: 2002,
  DIAMONDS_INSUFFICIENT: 2046,
  /** The user's time with the role is over. */
  ROLE_EXPIRED: 2103,
  SIGN_ERROR: '4501011',
  /** Ours: no reply, and the phone is offline. */
  NET_INVALID: '-100001',
  /** Ours: what came is no reply. */
  UNREADABLE: -1,
  ChangeAddressFail: 5000004,
  MOBILE_BIND_OTHERS: 200009,
  MOBILE_WRITE_OFF: 200005,
  PRODUCT_NOT_FOUND: 60008,
  WAREHOUSE_NOT_FOUND: 60015,
} as const
