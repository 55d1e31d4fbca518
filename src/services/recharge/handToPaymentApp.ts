import { background } from '../../core/background'
import { Emitter } from '../../core/Emitter'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { AlipayBridge, type PaymentResult } from '../../native/payments/alipay'
import { StripeBridge, type StripeHost } from '../../native/payments/stripe'
import { toast, toastError } from '../Toast'
import { type WechatOrder, WechatPayBridge } from './WechatPayBridge'

/** Alipay's result code if its app isn't installed. There is no way to ask beforehand. */
const NOT_INSTALLED = '4000'

const events = new Emitter<{ payment: [PaymentResult] }>()

async function payWithAlipay(order: string) {
  const answer = await AlipayBridge.pay(order)
  if (String(answer?.resultCode) === NOT_INSTALLED) throw new Error(t('common.toast.alipay_is_not_installed'))
}

/** Tells the user if the payment app couldn't be opened: it will then report no result. */
async function follow(opening: Promise<unknown>) {
  try {
    await opening
  } catch (error) {
    toastError(error)
    // The result page, which listens for this event, is still opening.
    await new Scope().pause(SECOND)
    events.emit('payment', { payResult: 'cancel' })
  }
}

/**
 * Calls `listener` with the result of each Alipay or WeChat payment, including ones that couldn't begin, and with each
 * payment by card. Returns the function that unsubscribes.
 */
export function onPayment(listener: (result: PaymentResult) => void): () => void {
  const life = new Scope()
  life.own(events.on('payment', listener))
  life.own(AlipayBridge.onResult(listener))
  life.own(WechatPayBridge.onPayment(listener))
  return life.end
}

/** Stripe's sheet stays open after a refused card: until another one has paid, the server reports a failure. */
export const cardSheet: StripeHost = {
  isAvailable: () => StripeBridge.isAvailable(),
  async pay(payment) {
    const result = await StripeBridge.pay(payment)
    const isUnpaid = result?.status === 'canceled' || result?.status === 'failed'
    if (!isUnpaid) events.emit('payment', { payResult: 'success' })
    return result
  },
}

/**
 * Opens the payment app with the order that the server created. Resolves with false if there is no order or WeChat
 * isn't installed. The payment's result arrives later, through `onPayment` and the server.
 */
export async function handToPaymentApp(payType: 'alipay' | 'wechatPay', order: unknown): Promise<boolean> {
  // A link to the result page carries only the order's number.
  if (!order) {
    toast(t('diamondResult.toast.please_re_initiate_recharge'))
    return false
  }
  if (payType === 'alipay') {
    background(follow(payWithAlipay(String(order))), 'paying with Alipay')
    return true
  }
  if ((await WechatPayBridge.isWXAppInstalled()) !== 1) {
    toast(t('common.toast.wechat_is_not_installed'))
    return false
  }
  background(follow(WechatPayBridge.pay(order as WechatOrder)), 'paying with WeChat')
  return true
}
