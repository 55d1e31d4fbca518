import { settings } from '../../config/settings'
import { background } from '../../core/background'
import { type WechatPayment, wechatPay } from '../../native/payments/wechatPay'

/** An order of the server's for WeChat Pay, in the server's words. */
export interface WechatOrder {
  appid: string
  partnerId: string
  prepayId: string
  packageVal: string
  nonceStr: string
  timestamp: string
  sign: string
}

const initSDK = () =>
  wechatPay.init({ appId: settings.shareAppIds.wechat, universalLink: settings.webOrigin })

/** WeChat has to know who asks, and may be told again each time; nothing waits for that. */
const introduce = () => background(initSDK(), 'introducing the app to WeChat')

const inWechatsWords = (order: WechatOrder): WechatPayment => ({
  appId: order.appid,
  prepayId: order.prepayId,
  partnerId: order.partnerId,
  packageValue: order.packageVal,
  package: order.packageVal,
  timeStamp: order.timestamp,
  nonceStr: order.nonceStr,
  sign: order.sign,
})

/** WeChat's app: payments, proof of who somebody is, and money that is taken out. */
export const WechatPayBridge = {
  initSDK,
  /** 1 when it is; every other answer means that it isn't. */
  isWXAppInstalled() {
    introduce()
    return wechatPay.isWXAppInstalled()
  },
  /** The outcome comes through `onPayment`. */
  pay(order: WechatOrder) {
    introduce()
    return wechatPay.pay(inWechatsWords(order))
  },
  /** 1 when WeChat has taken the question; the answer comes through `onAuth`. */
  auth({ scope = 'snsapi_userinfo', state = 'wechat_auth' } = {}) {
    introduce()
    return wechatPay.auth({ scope, state })
  },
  isMerchantTransferSupported: () => wechatPay.merchantTransfer !== undefined,
  async merchantTransfer({ query }: { query: string }) {
    introduce()
    return wechatPay.merchantTransfer?.({ businessType: 'requestMerchantTransfer', query })
  },
  onPayment: wechatPay.onPayment,
  onAuth: wechatPay.onAuth,
}
