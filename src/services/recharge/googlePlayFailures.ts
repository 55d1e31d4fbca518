import { Refusal } from '../requests/ApiResponse'
import { PACKAGE_CHANGED } from './diamondOrders'

/** Code for an order that can't be continued. */
const UNUSABLE = 'ORDER_UNUSABLE'

export const failure = (message: string, code?: string) => Object.assign(new Error(message), code && { code })
export const unavailable = () => failure('Google Play Billing unavailable', 'BILLING_UNAVAILABLE')
export const incomplete = () => failure('Google Play product unavailable', 'BILLING_4')
export const unusable = (message: string) => failure(message, UNUSABLE)

const codeOf = (error: unknown) => String((error as { code?: unknown } | undefined)?.code)

export const isCancelled = (error: unknown) => codeOf(error) === 'USER_CANCELED'
export const isPriceChanged = (error: unknown) =>
  ['PRICE_CHANGED', String(PACKAGE_CHANGED)].includes(codeOf(error))

/**
 * True if the order is certainly unpaid, so that the next attempt needs a new order. After any other failure it may
 * have been paid.
 */
export const endsOrder = (error: unknown) =>
  isCancelled(error) || isPriceChanged(error) || codeOf(error) === UNUSABLE

/** Messages for the user by error code, as source texts. */
const MESSAGES: Record<string, string> = {
  USER_CANCELED: '已取消支付',
  PRICE_CHANGED: '价格或钻石数量已更新，请确认后支付',
  [PACKAGE_CHANGED]: '价格或钻石数量已更新，请确认后支付',
  BILLING_4: '该商品暂不可购买，请稍后重试',
  BILLING_7: '存在未完成的购买，请稍后重试或查看钻石记录',
  BILLING_UNAVAILABLE: '谷歌支付暂不可用，请检查 Play 商店后重试',
  UNAVAILABLE: '谷歌支付暂不可用，请检查 Play 商店后重试',
  BILLING_3: '谷歌支付暂不可用，请检查 Play 商店后重试',
  'BILLING_-1': '无法连接谷歌支付，请检查网络后重试',
  BILLING_2: '无法连接谷歌支付，请检查网络后重试',
  BILLING_12: '无法连接谷歌支付，请检查网络后重试',
}

/** Refused orders, for which nothing was paid, have a message of the server. */
export const googlePayErrorMessage = (error: unknown): string =>
  MESSAGES[codeOf(error)] ??
  ((error instanceof Refusal && error.message) || '支付暂未完成，请稍后重试或查看钻石记录')
