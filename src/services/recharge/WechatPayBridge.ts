import { settings } from '../../config/settings'
import { background } from '../../core/background'
import { type WechatPayment, wechatPay } from '../../native/payments/wechatPay'

/** A WeChat Pay order with the server's field names. */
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

/** WeChat's SDK must know the app's id; initialising it repeatedly is harmless. Calls don't wait for it. */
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

/** WeChat's app: payments, authorisation and withdrawals. */
export const WechatPayBridge = {
  initSDK,
  /** Resolves with 1 if installed, with anything else if not. */
  isWXAppInstalled() {
    introduce()
    return wechatPay.isWXAppInstalled()
  },
  /** The outcome arrives through `onPayment`. */
  pay(order: WechatOrder) {
    introduce()
    return wechatPay.pay(inWechatsWords(order))
  },
  /** Resolves with 1 if WeChat accepted the request; the outcome arrives through `onAuth`. */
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
