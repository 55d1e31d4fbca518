import { background } from '../../core/background'
import { Emitter } from '../../core/Emitter'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { AlipayBridge, type PaymentResult } from '../../native/payments/alipay'
import { toast } from '../Toast'
import { type WechatOrder, WechatPayBridge } from './WechatPayBridge'

/** As Alipay says that it isn't there, which it does only once it was asked. */
const NOT_INSTALLED = '4000'

const events = new Emitter<{ payment: [PaymentResult] }>()

async function payWithAlipay(order: string) {
  const answer = await AlipayBridge.pay(order)
  if (String(answer?.resultCode) !== NOT_INSTALLED) return
  toast(t('common.toast.alipay_is_not_installed'))
  // The page that waits for the payment is just about to open.
  await new Scope().pause(SECOND)
  events.emit('payment', { payResult: 'cancel' })
}

/** Hears how payments in these apps end, also one that couldn't begin. Returns the function that stops listening. */
export function onPayment(listener: (result: PaymentResult) => void): () => void {
  const life = new Scope()
  life.own(events.on('payment', listener))
  life.own(AlipayBridge.onResult(listener))
  life.own(WechatPayBridge.onPayment(listener))
  return life.end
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
