/** Response codes that callers handle by name. */
export const ResponseCode = {
  Ok: 0,
  Ok_: 200,
  /** Too many requests for a verification code; the last one sent is still valid. */
  SMS_HIGH_QUANTITY: 2002,
  DIAMONDS_INSUFFICIENT: 2046,
  /** The user's time with the role has run out. */
  ROLE_EXPIRED: 2103,
  SIGN_ERROR: '4501011',
  /** Set by the app: no response because the phone is offline. */
  NET_INVALID: '-100001',
  /** Set by the app: the response couldn't be parsed. */
  UNREADABLE: -1,
  ChangeAddressFail: 5000004,
  MOBILE_BIND_OTHERS: 200009,
  MOBILE_WRITE_OFF: 200005,
  PRODUCT_NOT_FOUND: 60008,
  WAREHOUSE_NOT_FOUND: 60015,
} as const
