import { background } from '../../../core/background'
import { isRecord } from '../../../core/isRecord'
import { parseJson } from '../../../core/parseJson'
import { t } from '../../../i18n/KeyedI18n'
import type { StripePayment } from '../../../native/payments/stripe'
import {
  type DiamondPackage,
  orderPackage,
  PayTool,
  type PayType,
  packageFields,
} from '../../../services/recharge/diamondOrders'
import { toast } from '../../../services/Toast'
import type { MyDiamondVM } from '../MyDiamondVM'
import { SHEET_CLOSING_TIME } from './QuotedCheckout'

/** Buys diamonds in China with Alipay, WeChat Pay or a card. */
export class PaySheetCheckout {
  readonly #host: MyDiamondVM

  constructor(host: MyDiamondVM) {
    this.#host = host
  }

  /** Called when the user has confirmed the payment sheet. */
  pay = (type: PayType | '', one: DiamondPackage) =>
    this.#host.checkOut(async () => {
      await this.#host.life.pause(SHEET_CLOSING_TIME)
      if (type === 'stripe') await this.#payByCard(one)
      else if (type) await this.#payInApp(type, one)
    })

  async #payInApp(type: 'alipay' | 'wechatPay', one: DiamondPackage) {
    const { deps, showResult } = this.#host
    // Checked before ordering. Alipay reports a missing app only when paying.
    if (type === 'wechatPay' && (await deps.wechat.isWXAppInstalled()) !== 1)
      return toast(t('common.toast.wechat_is_not_installed'))
    const order = await this.#order(one, type === 'alipay' ? PayTool.ALIPAY : PayTool.WECHAT)
    if (!order) return
    const payInfo = order.words.pay_info
    await deps.handToPaymentApp(type, payInfo)
    showResult({ orderNo: order.orderNo, payType: type, payInfo })
  }

  async #payByCard(one: DiamondPackage) {
    const { stripe } = this.#host.deps
    if (!stripe.isAvailable()) return toast(t('myDiamond.toast.stripe_payments_are_not_supported'))
    const order = await this.#order(one, PayTool.STRIPE, { userId: this.#host.userId })
    if (!order) return
    this.#host.showResult({ orderNo: order.orderNo, payType: 'stripe', payInfo: order.words })
    background(this.#openCardSheet(order.words as StripePayment), 'paying by card')
  }

  /** Undefined if the user's age couldn't be determined; the user has been told why. */
  async #order(one: DiamondPackage, payTool: PayTool, more?: object) {
    const { deps } = this.#host
    const identity = await deps.identity.queryResult()
    if (!identity) return
    const { data } = await orderPackage(deps.api, {
      ...packageFields(one),
      ...more,
      payTool,
      age: identity.age,
    })
    if (!data?.orderNo || !data.payInfo) throw new Error(t('myDiamond.toast.order_failed_please_try_again'))
    const words = parseJson(data.payInfo)
    if (!isRecord(words)) throw new Error(t('myDiamond.toast.payment_parameters_are_abnormal_please'))
    return { orderNo: data.orderNo, words }
  }

  async #openCardSheet(payment: StripePayment) {
    const { deps } = this.#host
    try {
      if ((await deps.stripe.pay(payment))?.status !== 'canceled') return
      toast(t('common.text.payment_canceled'))
      // A cancelled payment has no result to show.
      deps.closeResult()
    } catch {
      toast(t('myDiamond.toast.the_checkout_failed_to_pull'))
    }
  }
}
