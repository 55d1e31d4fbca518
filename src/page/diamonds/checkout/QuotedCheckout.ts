import { action, makeObservable, observableRef, runInAction } from 'mobx'
import type { FunnelFields } from '../../../analytics/AnalyticsEvent'
import { background } from '../../../core/background'
import { isRecord } from '../../../core/isRecord'
import { parseJson } from '../../../core/parseJson'
import { t } from '../../../i18n/KeyedI18n'
import type { StripePayment } from '../../../native/payments/stripe'
import type { DiamondPackage } from '../../../services/recharge/diamondOrders'
import {
  formatInternationalMoney,
  newRequestId,
  type Quote,
  type QuoteRequest,
} from '../../../services/recharge/internationalRecharge'
import { serverNow } from '../../../services/requests/serverNow'
import { toast } from '../../../services/Toast'
import { utcInstant } from '../../../services/values/DateUtil'
import type { MyDiamondVM } from '../MyDiamondVM'

/** Milliseconds until the payment sheet has closed. */
export const SHEET_CLOSING_TIME = 500

export const hasSecret = (payInfo: unknown): payInfo is StripePayment =>
  isRecord(payInfo) && typeof payInfo.client_secret === 'string' && payInfo.client_secret !== ''

const isOver = ({ expiresAt }: Quote) => !(utcInstant(expiresAt) > serverNow())

/** Buys diamonds by card outside China: the server quotes a price, then the user confirms it. */
export class QuotedCheckout {
  readonly #host: MyDiamondVM
  quote?: Quote = undefined
  /** Kept for retries, so that the server returns the same quote. */
  #request?: QuoteRequest

  constructor(host: MyDiamondVM) {
    this.#host = host
    makeObservable(this, { quote: observableRef, reset: action })
  }

  /** Call when package, country or price change: a quote is valid for one package in one country. */
  reset() {
    this.#request = undefined
    this.quote = undefined
  }

  /** Requests a quote and opens the payment sheet with it. */
  prepare = async (one: DiamondPackage) => {
    const { deps, checkOut } = this.#host
    if (!deps.supportedPayments.includes('stripe') || !deps.stripe.isAvailable())
      return toast(t('myDiamond.toast.stripe_payments_are_not_supported'))
    deps.track('checkout_started', { entryPoint: 'recharge', productId: one.id, method: 'stripe' })
    await checkOut(() => this.#prepare(one))
  }

  /** Called when the user has confirmed the payment sheet. */
  buy = () =>
    this.#host.checkOut(async () => {
      await this.#host.life.pause(SHEET_CLOSING_TIME)
      try {
        await this.#buy()
      } catch (error) {
        this.#track('failure')
        throw error
      } finally {
        // A quote can't be used twice.
        this.reset()
      }
    })

  async #prepare(one: DiamondPackage) {
    const { deps, model, userId, life } = this.#host
    const { selectedCountryCode = '' } = model
    this.#request ??= {
      userId,
      packageId: one.id,
      selectedCountryCode,
      clientRequestId: newRequestId('quote'),
    }
    const { data: quote } = await deps.international.createInternationalQuote(this.#request)
    if (life.isEnded) return
    const price = formatInternationalMoney(quote)
    const isFitting =
      quote?.quoteId &&
      price &&
      String(quote.packageId) === String(one.id) &&
      quote.selectedCountryCode === selectedCountryCode &&
      quote.currency === one.currency
    if (!isFitting) throw new Error(t('myDiamond.toast.payment_parameters_are_abnormal_please'))
    if (isOver(quote)) {
      this.#request = undefined
      throw new Error(t('myDiamond.text.this_quote_has_expired_please'))
    }
    if (price !== formatInternationalMoney(one) || quote.diamondCount !== one.diamondCount)
      toast(t('myDiamond.toast.the_price_or_diamond_amount'))
    runInAction(() => {
      this.quote = quote
      model.reprice(known => (known.id === one.id ? { ...known, ...quote, id: known.id } : known))
      model.payModalVisible = true
    })
  }

  async #buy() {
    const { deps, userId, life, mustBeSameUser, showResult } = this.#host
    mustBeSameUser()
    const { quote } = this
    if (!quote || isOver(quote)) return toast(t('myDiamond.text.this_quote_has_expired_please'))
    const { data } = await deps.international.buyInternationalPackage(userId, quote, newRequestId('buy'))
    if (!data?.orderNo) throw new Error(t('myDiamond.toast.order_failed_please_try_again'))
    if (life.isEnded) return
    const payInfo = parseJson(data.payInfo)
    const payment = isRecord(payInfo) ? payInfo : undefined
    showResult({ orderNo: data.orderNo, payType: 'stripe', payInfo: payment, internationalUserId: userId })
    if (data.paymentState === 'PROCESSING' && hasSecret(payment))
      background(this.#openSheet(payment), 'paying by card')
  }

  /** The result page is already open and polls the server for the outcome. */
  async #openSheet(payment: StripePayment) {
    const result = await this.#host.deps.stripe.pay(payment).catch(() => ({ status: 'failed' }))
    if (result?.status === 'canceled') {
      this.#track('cancel')
      toast(t('common.text.payment_canceled'))
    } else if (result?.status === 'failed') {
      this.#track('failure')
      toast(t('myDiamond.toast.the_checkout_failed_to_pull'))
    }
  }

  #track = (result: FunnelFields['result']) =>
    this.#host.deps.track('checkout_client_result', { entryPoint: 'recharge', method: 'stripe', result })
}
