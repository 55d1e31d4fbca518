import type { StorePrice } from '../../native/payments/appleIap'
import type { ApiClient } from '../requests/ApiClient'

/** Response code of a refused order or quote: price or diamonds have changed, so the packages must be reloaded. */
export const PACKAGE_CHANGED = 2054

/** The server's names for payment methods. */
export const PayTool = {
  ALIPAY: 'GW_ALIPAY_APP',
  WECHAT: 'GW_WECHAT_APP',
  STRIPE: 'GW_STRIPE_APP',
  APPLE: 'GW_APPLE_PAY_APP',
  GOOGLE: 'GW_GOOGLE_PAY_APP',
} as const
export type PayTool = (typeof PayTool)[keyof typeof PayTool]

/** The payment methods on the app's own payment sheet. */
export const PAY_TYPES = ['alipay', 'wechatPay', 'stripe'] as const
export type PayType = (typeof PAY_TYPES)[number]

/** Money as the server sends it: an amount in the smallest unit, and its number of decimals. */
export interface InternationalPrice {
  currency?: string
  amountMinor?: string
  currencyExponent?: number
}

export interface DiamondPackage extends InternationalPrice {
  id: number | string
  diamondCount?: number
  /** In yuan in China; elsewhere in US dollars, shown only if the store's own price is missing. */
  price?: number | string
  tagContent?: string

  applePurchaseId?: string
  googlePurchaseId?: string
  productVersion?: number | string
  /** The store's price, added on the phone. */
  appleProduct?: StorePrice
  googleProduct?: StorePrice
}

/** The package's fields in every order. */
export const packageFields = ({ id, price }: DiamondPackage) => ({ packageId: id, price: price ?? 0 })

export interface DiamondPackageList {
  availableDiamond?: number
  packageInfoList?: DiamondPackage[]
  /** The country that the prices are for, if they were requested by country. */
  selectedCountryCode?: string
  currency?: string
}

/** An order as the server created it. */
export interface PayInfo {
  orderNo?: string
  /** JSON text: the payment app's parameters. */
  payInfo?: string
  /** "PROCESSING" until the order is paid. */
  paymentState?: string

  /** The payment provider's number for the order. */
  payChannelOrderNo?: string
  applePurchaseId?: string
  /** Links a StoreKit 2 purchase to the order. */
  appAccountToken?: string

  googlePurchaseId?: string
  productVersion?: number | string
  obfuscatedAccountId?: string
  obfuscatedProfileId?: string
}

/** Turns a price like "6.00" into the number 6. */
const priced = ({ price, ...one }: DiamondPackage): DiamondPackage => {
  const isNumber = typeof price === 'string' && price.trim() !== '' && Number.isFinite(Number(price))
  return { ...one, price: isNumber ? Number(price) : price }
}

export async function fetchPackages(
  api: Pick<typeof ApiClient, 'query'>,
  wishes: { payTool?: PayTool; selectedCountryCode?: string },
): Promise<{ data?: DiamondPackageList }> {
  const path = '/api/badge/diamond/diamondPackage/list'
  const { data } = await api.query<DiamondPackageList>(path, wishes)
  return { data: data && { ...data, packageInfoList: data.packageInfoList?.map(priced) } }
}

/** Creates the order, before any payment. */
export const orderPackage = (
  api: Pick<typeof ApiClient, 'mutate'>,
  order: { packageId?: number | string; payTool: PayTool; [field: string]: unknown },
) => api.mutate<PayInfo>('/api/badge/diamond/diamondPackage/buy', { ...order, params_encrypt: true })
