import type { FunnelFields } from '../../../analytics/AnalyticsEvent'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import type { DiamondPackage } from '../../../services/recharge/diamondOrders'
import {
  endsOrder,
  googlePayErrorMessage,
  isCancelled,
  isPriceChanged,
} from '../../../services/recharge/googlePlayFailures'
import { newRequestId } from '../../../services/recharge/internationalRecharge'
import { toast } from '../../../services/Toast'
import type { MyDiamondVM } from '../MyDiamondVM'

export class GooglePlayCheckout {
  readonly #host: MyDiamondVM
  /**
   * Idempotency keys of failed orders, by package id. A failed order may have been paid; a retry with the same key
   * continues it instead of charging twice.
   */
  readonly #requestIds = new Map<DiamondPackage['id'], string>()

  constructor(host: MyDiamondVM) {
    this.#host = host
  }

  /** Called when a purchase was credited late: the next tap must create a new order. */
  forgetOrders = () => this.#requestIds.clear()

  pay = (one: DiamondPackage) =>
    this.#host.checkOut(async () => {
      const { deps, life, buyAfter, showResult, fetchDiamondData } = this.#host
      const requestId = this.#requestIds.get(one.id) ?? newRequestId('google')
      this.#requestIds.set(one.id, requestId)
      try {
        const outcome = await buyAfter(deps.googlePlay.creditEarlierPurchases(), () =>
          deps.googlePlay.pay(one, requestId),
        )
        this.#requestIds.delete(one.id)
        if (!outcome || life.isEnded) return
        const { status, orderNo } = outcome
        if (status === 'pending') {
          this.#track('pending')
          toast(t('myDiamond.toast.payment_status_is_unconfirmed_check'))
        }
        showResult({ orderNo, payType: 'googlePay' })
        background(fetchDiamondData(), 'loading the packages')
      } catch (error) {
        if (endsOrder(error)) this.#requestIds.delete(one.id)
        await this.#tell(error)
      }
    })

  async #tell(error: unknown) {
    const { life, packages, fetchDiamondData } = this.#host
    this.#track(isCancelled(error) ? 'cancel' : 'failure')
    if (life.isEnded) return
    toast(isCancelled(error) ? t('common.text.payment_canceled') : googlePayErrorMessage(error))
    if (isPriceChanged(error)) await fetchDiamondData()
    // The purchase may have been credited, and only the response lost.
    else if (!isCancelled(error)) background(packages.refreshBalance(), 'count the diamonds')
  }

  #track = (result: FunnelFields['result']) =>
    this.#host.deps.track('checkout_client_result', { entryPoint: 'recharge', method: 'google', result })
}
