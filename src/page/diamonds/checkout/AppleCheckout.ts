import type { FunnelFields } from '../../../analytics/AnalyticsEvent'
import { background } from '../../../core/background'
import { createLog } from '../../../core/log'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import type { AppleTransaction } from '../../../native/payments/appleIap'
import { earlierIsUnfinished, isCancelled } from '../../../services/recharge/ApplePendingReports'
import {
  type DiamondPackage,
  orderPackage,
  type PayInfo,
  PayTool,
  packageFields,
} from '../../../services/recharge/diamondOrders'
import type { AppleOrder } from '../../../services/recharge/OpenAppleOrders'
import type { ReportOutcome } from '../../../services/recharge/reportRetries'
import { shopAccount } from '../../../services/recharge/shopAccount'
import { isUnreachable } from '../../../services/recharge/shops'
import { toast, toastError } from '../../../services/Toast'
import type { MyDiamondVM } from '../MyDiamondVM'

const log = createLog('applePay')

const UUID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i

const failure = (code: number | string, message: string) => Object.assign(new Error(message), { code })
const codeOf = (error: unknown) => (error as { code?: number | string } | undefined)?.code

type Order = Required<Pick<PayInfo, 'orderNo' | 'payChannelOrderNo' | 'applePurchaseId'>> & PayInfo

/**
 * Buys diamonds in the App Store, through StoreKit 1 or 2. Paid purchases are reported by services that outlive this
 * page; this class shows the user the outcome.
 */
export class AppleCheckout {
  readonly #host: MyDiamondVM
  /** After a failed payment: asks whether the App Store charged anyway. The next order waits for it. */
  #lateCheck = Promise.resolve()

  constructor(host: MyDiamondVM) {
    this.#host = host
  }

  pay = async (one: DiamondPackage) => {
    const { deps, life, checkOut, buyAfter } = this.#host
    if (deps.appStoreCounter.isBusy) return
    deps.appStoreCounter.isBusy = true
    // Leaving the page releases the lock, too: the payment sheet may never answer.
    const release = life.own(() => {
      deps.appStoreCounter.isBusy = false
    })
    await checkOut(() => buyAfter(this.#settleNewerOnes(one.applePurchaseId), () => this.#order(one)))
    release()
  }

  async #order(one: DiamondPackage) {
    const { deps, model, userId, mustBeSameUser } = this.#host
    const { isGlobal } = model
    const identity = await deps.identity.queryResult()
    if (!identity) return
    const isHeld = await this.#isHeldByOlder(one.applePurchaseId)
    const isNewer = isGlobal && !isHeld && (await deps.channels.getIosIapImpl()) === 'sk2'
    mustBeSameUser()
    const { data } = await orderPackage(deps.api, {
      ...(isGlobal && { userId }),
      ...packageFields(one),
      payTool: PayTool.APPLE,
      age: identity.age,
    })
    mustBeSameUser()
    const { orderNo, payChannelOrderNo, applePurchaseId } = data ?? {}
    if (!orderNo || !payChannelOrderNo || !applePurchaseId?.trim())
      throw new Error(t('myDiamond.toast.order_failed_please_try_again'))
    const order = { ...data, orderNo, payChannelOrderNo, applePurchaseId }
    await (isNewer ? this.#buyNewer(order) : this.#buyOlder(order))
  }

  /**
   * Has StoreKit 2's purchases of the wanted product credited. Throws if one is left: the App Store would hand it out
   * for the new order. Those of other products are in no purchase's way.
   */
  async #settleNewerOnes(wanted?: string) {
    const { appStore, appleTransactions } = this.#host.deps
    await this.#lateCheck
    if (!appleTransactions.isAvailable()) return
    const unfinished = async () =>
      (await appStore.sk2GetUnfinished()).filter(({ productId = wanted }) => productId === wanted)
    try {
      if (!(await unfinished()).length) return
      await appleTransactions.flush({ force: true })
      const left = await unfinished()
      if (!left.length) return
      log.warn('sk2 unfinished transactions remain, skip purchase', {
        ids: left.map(({ transactionId }) => transactionId),
      })
    } catch (error) {
      if (isUnreachable(error)) throw error
      log.warn('sk2GetUnfinished failed, skip purchase', { error })
    }
    throw earlierIsUnfinished()
  }

  /**
   * Whether StoreKit 1 holds a purchase of the product, which a new one by StoreKit 1 hands out to be credited. Throws
   * if another account has paid it.
   */
  async #isHeldByOlder(wanted?: string): Promise<boolean> {
    const { deps, userId } = this.#host
    const unfinished = await deps.appStore.getUnfinished?.().catch(error => {
      // The payment sheet wouldn't open either.
      if (isUnreachable(error)) throw error
      log.warn('getUnfinished failed, purchase goes on', { error })
    })
    const held = (unfinished ?? []).filter(({ productId }) => productId === wanted)
    if (held.some(({ account }) => account && account !== shopAccount(userId))) throw earlierIsUnfinished()
    return held.length > 0
  }

  async #buyOlder({ orderNo, payChannelOrderNo, applePurchaseId }: Order) {
    const { appleReports } = this.#host.deps
    const order = { userId: this.#host.userId, orderNo, channelNo: payChannelOrderNo }
    const purchase = await this.#attempt(order, async () => {
      await this.#mustBeSold(applePurchaseId)
      return appleReports.buy(order, applePurchaseId)
    })
    if (!purchase) return
    const answer = await appleReports.report(purchase)
    this.#showOutcome(answer.outcome, answer.orderNo)
  }

  async #buyNewer({ orderNo, payChannelOrderNo, applePurchaseId, appAccountToken = '' }: Order) {
    const { appleTransactions } = this.#host.deps
    const order = { userId: this.#host.userId, orderNo, channelNo: payChannelOrderNo }
    const bought = await this.#attempt(order, async () => {
      if (!UUID.test(appAccountToken))
        throw failure('APP_ACCOUNT_TOKEN_MISSING', t('myDiamond.toast.order_failed_please_try_again'))
      await this.#mustBeSold(applePurchaseId)
      await appleTransactions.begin(payChannelOrderNo, this.#host.userId)
      return this.#purchase(applePurchaseId, appAccountToken)
    })
    if (!bought) return
    if (bought === 'pending') return toast(t('myDiamond.toast.waiting_for_approval_auto_credit'))
    const answer = await appleTransactions.report(bought, { orderNo: payChannelOrderNo })
    const { outcome, orderNo: paid = orderNo } = answer
    // The App Store hands out an earlier purchase that was approved only after this order was created.
    this.#showOutcome(outcome, [orderNo, payChannelOrderNo].includes(paid) ? orderNo : undefined)
  }

  async #purchase(productId: string, token: string): Promise<AppleTransaction | 'pending'> {
    const { status, transaction } = await this.#host.deps.appStore.sk2Purchase(productId, token)
    if (status === 'cancelled') throw failure(2, '')
    if (status === 'pending') return 'pending'
    if ((status === 'verified' || status === 'unverified') && transaction?.jwsRepresentation)
      return transaction
    throw failure('SK2_UNKNOWN_RESULT', t('myDiamond.toast.purchase_failed_please_try_again'))
  }

  /**
   * Throws if the App Store doesn't sell the product. If the product can't be looked up, the purchase goes on. In China
   * the payment sheet itself reports unavailable products.
   */
  async #mustBeSold(productId: string) {
    const { model, deps } = this.#host
    if (!deps.appStore.getProducts) return
    try {
      const products = await deps.appStore.getProducts([productId])
      if (products.some(known => known.productId === productId)) return
    } catch (error) {
      if (codeOf(error) === 'IAP_LOOKUP_UNAVAILABLE') return
      // The payment sheet wouldn't open either.
      if (isUnreachable(error)) throw error
    }
    if (model.isGlobal)
      throw failure('PRODUCT_UNAVAILABLE', t('nativeModule.text.this_item_is_unavailable_for'))
  }

  /** Undefined if the purchase failed or was cancelled. Tells the user, and the server in the background. */
  async #attempt<Purchase>(order: AppleOrder, buy: () => Promise<Purchase>): Promise<Purchase | undefined> {
    try {
      return await buy()
    } catch (error) {
      const code = codeOf(error)
      if (!isCancelled(error)) this.#lateCheck = this.#checkLateCredit()
      if (code === 'SK2_PURCHASE_UNCERTAIN') {
        this.#track('pending')
        return void toastError(error)
      }
      this.#track(isCancelled(error) ? 'cancel' : 'failure')
      if (!isCancelled(error)) toastError(error)
      const end = isCancelled(error)
        ? { payStatus: 'CLOSED', errorMsg: `USER_CANCEL: ${code}` }
        : { payStatus: 'FAIL', errorMsg: `FAIL: ${code}` }
      background(this.#close(order, end), 'telling the server of a purchase that came to nothing')
    }
  }

  async #checkLateCredit() {
    const { deps, life, packages } = this.#host
    await Promise.all([deps.appleReports.flush(), deps.appleTransactions.flush()])
    if (!life.isEnded) background(packages.refreshBalance(), 'count the diamonds')
  }

  /** Retries for up to a minute and a half; runs in the background. */
  async #close({ orderNo, channelNo }: AppleOrder, end: { payStatus: string; errorMsg: string }) {
    const { deps, life } = this.#host
    for (let attempt = 0; ; attempt++) {
      try {
        const params = { orderNo, channelNo, ...end, params_encrypt: true }
        await deps.api.mutate('/api/payChannel/payCallBack/applePadNotify', params)
        return
      } catch (error) {
        if (attempt === LAST_ATTEMPT) throw error
        await life.pause(3 * SECOND)
      }
    }
  }

  /** @param orderNo undefined if an earlier order was paid */
  #showOutcome(outcome: ReportOutcome, orderNo: string | undefined) {
    const { life, isSameUser, fetchDiamondData, showResult } = this.#host
    if (life.isEnded) return
    const loaded = fetchDiamondData(() => {})
    background(loaded, 'loading the packages')
    if (outcome === 'REJECTED') toast(t('myDiamond.toast.payment_verification_failed_contact'))
    else if (outcome === 'RETRY') toast(t('myDiamond.toast.payment_processing_may_be_delayed'))
    // The result page can't show an earlier order, nor another user's. `MyDiamondVM` reports the success instead.
    else if (orderNo && isSameUser()) showResult({ orderNo, payType: 'applePay' })
  }

  #track(result: FunnelFields['result']) {
    const { model, deps } = this.#host
    if (model.isGlobal)
      deps.track('checkout_client_result', { entryPoint: 'recharge', method: 'apple', result })
  }
}

const LAST_ATTEMPT = 30
