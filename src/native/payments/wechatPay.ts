import { NativeModules } from 'react-native'
import { onHostEvent } from '../host/hostEvents'
import { isAndroid } from '../platform'
import type { ShareIdentity } from '../sharing/wechatShare'
import type { PaymentResult } from './alipay'

/** An order as WeChat wants it told. */
export interface WechatPayment {
  appId: string
  prepayId: string
  partnerId: string
  packageValue: string
  package: string
  timeStamp: string
  nonceStr: string
  sign: string
}

/** Whether somebody lets the app know who they are there. */
export interface WechatAuthResult {
  /** 0 for yes, -2 for a cancelled question; anything else is a failure. */
  errCode: number
  code?: string
  message?: string
}

/** WeChat's app, where people pay, say who they are and take money out. What came of it arrives as an event. */
export interface WechatPayHost {
  /** Comes before anything else, and may come again and again. */
  init(identity: ShareIdentity): Promise<unknown>
  /** 1 when it is. */
  isWXAppInstalled(): Promise<unknown>
  pay(payment: WechatPayment): Promise<unknown>
  /** 1 when WeChat has taken the question. */
  auth(request: { scope: string; state: string }): Promise<unknown>
  /** An older host has none. */
  merchantTransfer?(request: { businessType: string; query: string }): Promise<unknown>
  /** Both return the function that stops listening. */
  onPayment(listener: (result: PaymentResult) => void): () => void
  onAuth(listener: (result: WechatAuthResult) => void): () => void
}

const module = NativeModules.KuvoWechatPayModule

const listenTo =
  <Result>(event: string) =>
  (listener: (result: Result) => void) =>
    module ? onHostEvent(module, event, listener) : () => {}

export const wechatPay: WechatPayHost = {
  init: ({ appId, universalLink }) =>
    isAndroid ? module.initWechatSDK({ appId, universalLink }) : module.initWechatSDK(appId, universalLink),
  isWXAppInstalled: () => module.isWXAppInstalled(),
  pay: payment => module.pay(payment),
  auth: request => module.auth(request),
  merchantTransfer: module?.merchantTransfer && (request => module.merchantTransfer(request)),
  onPayment: listenTo('KuvoWechatPayResult'),
  onAuth: listenTo('KuvoWechatAuthResult'),
}
