import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { type DiamondPackage, PACKAGE_CHANGED } from '../../../services/recharge/diamondOrders'
import { googlePayErrorMessage } from '../../../services/recharge/GooglePlayBilling'
import { newRequestId } from '../../../services/recharge/internationalRecharge'
import { toast } from '../../../services/Toast'
import type { CheckoutHost } from './CheckoutHost'

/** Buys diamonds in Google Play. */
export class GooglePlayCheckout {
  readonly #host: CheckoutHost
  /** Names the order until it has come to an end: who tries again after a failure orders nothing twice. */
  #requestId?: string

  constructor(host: CheckoutHost) {
    this.#host = host
  }

  /** Another package is another order. */
  reset() {
    this.#requestId = undefined
  }

  /** What was credited late is no order to go on with: the next tap buys something. */
  credited(requestId?: string) {
    if (requestId === this.#requestId) this.reset()
  }

  pay = (one: DiamondPackage) =>
    this.#host.checkOut(async () => {
      const { world, life, showResult, fetchDiamondData } = this.#host
      this.#requestId ??= newRequestId('google')
      try {
        const { status, orderNo } = await world.googlePlay.pay(one, this.#requestId)
        this.reset()
        if (life.isEnded) return
        if (status === 'pending') {
          this.#track('pending')
          toast(t('myDiamond.toast.payment_status_is_unconfirmed_check'))
        }
        showResult({ orderNo, payType: 'googlePay' })
        background(fetchDiamondData(), 'loading the packages')
      } catch (error) {
        await this.#tell(error)
      }
    })

  async #tell(error: unknown) {
    const code = String((error as { code?: unknown }).code)
    const isCancelled = code === 'USER_CANCELED'
    const isChanged = code === 'PRICE_CHANGED' || code === String(PACKAGE_CHANGED)
    this.#track(isCancelled ? 'cancel' : 'failure')
    if (isCancelled || isChanged) this.reset()
    if (this.#host.life.isEnded) return
    toast(isCancelled ? t('common.text.payment_canceled') : googlePayErrorMessage(error))
    if (isChanged) await this.#host.fetchDiamondData()
    // It may have been paid all the same.
    else if (!isCancelled) background(this.#host.packages.restorePurchases(), 'restoring purchases')
  }

  #track = (result: string) =>
    this.#host.world.track('checkout_client_result', { entryPoint: 'recharge', method: 'google', result })
}
