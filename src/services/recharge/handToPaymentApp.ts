import { background } from '../../core/background'
import { t } from '../../i18n/KeyedI18n'
import { AlipayBridge } from '../../native/payments/alipay'
import { toast } from '../Toast'
import { type WechatOrder, WechatPayBridge } from './WechatPayBridge'

/** As Alipay says that it isn't there, which it does only once it was asked. */
const NOT_INSTALLED = '4000'

async function payWithAlipay(order: string) {
  const answer = await AlipayBridge.pay(order)
  if (String(answer?.resultCode) === NOT_INSTALLED) toast(t('common.toast.alipay_is_not_installed'))
}

/**
 * Opens the app that takes the money, with the order as the server made it. False when there is no order, or no such app
 * on the phone; how the payment ended comes later, from that app and from the server.
 */
export async function handToPaymentApp(payType: 'alipay' | 'wechatPay', order: unknown): Promise<boolean> {
  // Whoever comes by a link has a number alone.
  if (!order) {
    toast(t('diamondResult.toast.please_re_initiate_recharge'))
    return false
  }
  if (payType === 'alipay') {
    background(payWithAlipay(String(order)), 'paying with Alipay')
    return true
  }
  if ((await WechatPayBridge.isWXAppInstalled()) !== 1) {
    toast(t('common.toast.wechat_is_not_installed'))
    return false
  }
  background(WechatPayBridge.pay(order as WechatOrder), 'paying with WeChat')
  return true
}
