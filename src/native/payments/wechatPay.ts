import { NativeModules } from 'react-native'
import { onHostEvent } from '../host/hostEvents'
import { tooOld } from '../host/tooOld'
import { isAndroid } from '../platform'
import type { ShareIdentity } from '../sharing/wechatShare'
import type { PaymentResult } from './alipay'

/** An order in the form that WeChat expects. */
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

/** Whether the user has identified themselves to this app by WeChat. */
export interface WechatAuthResult {
  /** 0 for success, -2 if the user cancelled; everything else is an error. */
  errCode: number
  code?: string
  message?: string
}

/** Payments, identification and withdrawals by WeChat's app. Results arrive as events. */
export interface WechatPayHost {
  /** Has to be called before everything else, and may be called repeatedly. */
  init(identity: ShareIdentity): Promise<unknown>
  /** Resolves with 1 if WeChat is installed. */
  isWXAppInstalled(): Promise<unknown>
  pay(payment: WechatPayment): Promise<unknown>
  /** Resolves with 1 if WeChat has accepted the request. */
  auth(request: { scope: string; state: string }): Promise<unknown>
  /** Undefined on an older host. */
  merchantTransfer?(request: { businessType: string; query: string }): Promise<unknown>
  /** Both return the function that removes the listener. */
  onPayment(listener: (result: PaymentResult) => void): () => void
  onAuth(listener: (result: WechatAuthResult) => void): () => void
}

const module = NativeModules.KuvoWechatPayModule

const listenTo =
  <Result>(event: string) =>
  (listener: (result: Result) => void) =>
    module ? onHostEvent(module, event, listener) : () => {}

export const wechatPay: WechatPayHost = {
  init({ appId, universalLink }) {
    const init = module?.initWechatSDK ?? tooOld
    return isAndroid ? init({ appId, universalLink }) : init(appId, universalLink)
  },
  isWXAppInstalled: () => (module?.isWXAppInstalled ?? tooOld)(),
  pay: payment => (module?.pay ?? tooOld)(payment),
  auth: request => (module?.auth ?? tooOld)(request),
  merchantTransfer: module?.merchantTransfer && (request => module.merchantTransfer(request)),
  onPayment: listenTo('KuvoWechatPayResult'),
  onAuth: listenTo('KuvoWechatAuthResult'),
}
