import type { ImageSourcePropType } from 'react-native'
import alipay from '../../../assets/payment/alipay.png'
import stripe from '../../../assets/payment/stripe.png'
import wechat from '../../../assets/payment/wechat.png'
import { ApiClient } from '../../../services/requests/ApiClient'

/** Ways to receive money. `type` is the server's number for accounts, `channel` its name for payments. */
export const METHODS = {
  wechat: { type: 1, channel: 'WECHAT', name: '微信', icon: wechat },
  alipay: { type: 2, channel: 'ALIPAY', name: '支付宝', icon: alipay },
  stripe: { type: 3, channel: 'STRIPE', name: 'stripe', icon: stripe },
} satisfies Record<string, { type: number; channel: string; name: string; icon: ImageSourcePropType }>
export type Method = keyof typeof METHODS

const ALL = Object.keys(METHODS) as Method[]

export const isMethod = (value: unknown): value is Method => ALL.some(method => method === value)
export const methodOfChannel = (channel: unknown) => ALL.find(method => METHODS[method].channel === channel)

interface WithdrawAccount {
  accountType?: number
  account?: string
  nickname?: string
}

/** The user's accounts that can receive money. */
export interface Accounts {
  wechat?: { nickname: string }
  hasStripe: boolean
  /** In the server's order, the default first. */
  known: Method[]
}

export async function withdrawAccounts(): Promise<Accounts> {
  const { data } = await ApiClient.query<{ accountList?: WithdrawAccount[] }>(
    '/api/withdraw/selectUserThirdAccount',
  )
  const accounts = data?.accountList ?? []
  const wechat = accounts.find(({ accountType, account }) => accountType === METHODS.wechat.type && account)
  return {
    wechat: wechat && { nickname: wechat.nickname ?? '' },
    hasStripe: accounts.some(({ accountType }) => accountType === METHODS.stripe.type),
    known: accounts.flatMap(
      ({ accountType }) => ALL.find(method => METHODS[method].type === accountType) ?? [],
    ),
  }
}
