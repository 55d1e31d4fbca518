import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import type { DiamondPackage } from '../../../services/recharge/diamondOrders'
import {
  googlePayErrorMessage,
  isCancelled,
  isPriceChanged,
} from '../../../services/recharge/googlePlayFailures'
import { toast } from '../../../services/Toast'
import type { CheckoutHost } from './CheckoutHost'

/** Buys diamonds in Google Play. */
export class GooglePlayCheckout {
  readonly #host: CheckoutHost

  constructor(host: CheckoutHost) {
    this.#host = host
  }

  pay = (one: DiamondPackage) =>
    this.#host.checkOut(async () => {
      const { world, life, showResult, fetchDiamondData } = this.#host
      try {
        const { status, orderNo } = await world.googlePlay.pay(one)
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
    const { life, packages, fetchDiamondData } = this.#host
    this.#track(isCancelled(error) ? 'cancel' : 'failure')
    if (life.isEnded) return
    toast(isCancelled(error) ? t('common.text.payment_canceled') : googlePayErrorMessage(error))
    if (isPriceChanged(error)) await fetchDiamondData()
    // It may have been paid and credited all the same, and only the answer got lost.
    else if (!isCancelled(error)) background(packages.refreshBalance(), 'count the diamonds')
  }

  #track = (result: string) =>
    this.#host.world.track('checkout_client_result', { entryPoint: 'recharge', method: 'google', result })
}
