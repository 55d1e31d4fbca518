import type { StorePrice } from '../../native/payments/appleIap'
import type { ApiClient } from '../requests/ApiClient'

/** Order or quote were refused: price or diamonds have changed. Who was told loads the packages anew. */
export const PACKAGE_CHANGED = 2054

/** How a purchase is paid, in the server's words. */
export const PayTool = {
  ALIPAY: 'GW_ALIPAY_APP',
  WECHAT: 'GW_WECHAT_APP',
  STRIPE: 'GW_STRIPE_APP',
  APPLE: 'GW_APPLE_PAY_APP',
  GOOGLE: 'GW_GOOGLE_PAY_APP',
} as const
export type PayTool = (typeof PayTool)[keyof typeof PayTool]

/** How people choose to pay, and what the result page is told. */
export const PAY_TYPES = ['alipay', 'wechatPay', 'stripe'] as const
export type PayType = (typeof PAY_TYPES)[number]

/** Money as the server sends it: digits, and how many of them are decimals. */
export interface InternationalPrice {
  currency?: string
  amountMinor?: string
  currencyExponent?: number
}

/** Diamonds for sale. */
export interface DiamondPackage extends InternationalPrice {
  id: number | string
  diamondCount?: number
  /** Yuan in China; abroad only what is shown for want of the shop's own price. */
  price?: number | string
  tagContent?: string

  applePurchaseId?: string
  googlePurchaseId?: string
  productVersion?: number | string
  /** What the shop asks for it; added on the phone. */
  appleProduct?: StorePrice
  googleProduct?: StorePrice
}

export interface DiamondPackageList {
  availableDiamond?: number
  packageInfoList?: DiamondPackage[]
  /** For whom the prices are, when they are asked for by country. */
  selectedCountryCode?: string
  currency?: string
}

/** An order as the server has written it down. */
export interface PayInfo {
  orderNo?: string
  /** JSON text: what the app that takes the money needs to know. */
  payInfo?: string
  /** "PROCESSING" as long as nobody has paid. */
  paymentState?: string

  /** What the shop or the payment company calls it. */
  payChannelOrderNo?: string
  applePurchaseId?: string
  /** Binds a purchase to the order. */
  appAccountToken?: string

  googlePurchaseId?: string
  productVersion?: number | string
  obfuscatedAccountId?: string
  obfuscatedProfileId?: string
}

type Api = Pick<typeof ApiClient, 'doPostRequest'>

/** "6.00" is 6. */
const priced = ({ price, ...one }: DiamondPackage): DiamondPackage => {
  const isNumber = typeof price === 'string' && price.trim() !== '' && Number.isFinite(Number(price))
  return { ...one, price: isNumber ? Number(price) : price }
}

export async function askForPackages(
  api: Api,
  wishes: { payTool?: PayTool; selectedCountryCode?: string },
): Promise<{ data?: DiamondPackageList }> {
  const path = '/api/badge/diamond/diamondPackage/list'
  const { data } = await api.doPostRequest<DiamondPackageList>(path, wishes)
  return { data: data && { ...data, packageInfoList: data.packageInfoList?.map(priced) } }
}

/** The first step of every purchase; nobody has paid yet. */
export const orderPackage = (
  api: Api,
  order: { packageId?: number | string; payTool: PayTool; [field: string]: unknown },
) => api.doPostRequest<PayInfo>('/api/badge/diamond/diamondPackage/buy', { ...order, params_encrypt: true })
