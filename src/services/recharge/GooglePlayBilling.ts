import { MarketConfig } from '../../config/MarketConfig'
import { appEvents } from '../../core/AppEvents'
import { Scope } from '../../core/Scope'
import type { GooglePlayHost, PlayProduct, PlayPurchase } from '../../native/payments/googlePlay'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import {
  type DiamondPackage,
  type DiamondPackageList,
  fetchPackages,
  orderPackage,
  type PayInfo,
  PayTool,
} from './diamondOrders'
import { failure, incomplete, unavailable, unusable } from './googlePlayFailures'
import { RetryTimer } from './reportRetries'
import { shopAccount } from './shopAccount'
import { playStore } from './shops'
import { tellCredited } from './tellCredited'

/** The server's response for a credited purchase. */
interface Verification {
  payStatus?: string
  purchaseToken?: string
  orderNo?: string
  consumed?: boolean
  /** Google Play couldn't be told to consume the purchase; retried by `restorePurchases`. */
  consumptionPending?: boolean
}

interface BillingDeps {
  api: Pick<typeof ApiClient, 'query' | 'mutate'>
  session: Pick<typeof UserCenter, 'userId'>
  /** Undefined where diamonds aren't sold through Google Play. */
  shop: GooglePlayHost | undefined
}

type Outcome = { status: 'purchased' | 'pending'; orderNo: string }

/**
 * Diamonds bought in Google Play. Google Play returns a purchase until it is consumed, which happens only once the
 * server has credited it. Interrupted purchases are therefore found and verified later.
 */
export class PlayBilling {
  readonly #deps: BillingDeps
  readonly #life = new Scope()
  #isStarted = false
  /** True during a purchase. Other purchases are restored when it ends. */
  isPresenting = false
  /** Verifications in flight, by purchase token. */
  readonly #processing = new Map<string, Promise<Verification>>()
  readonly #retry = new RetryTimer(() => this.#restoreInBackground())

  constructor(deps: BillingDeps) {
    this.#deps = deps
  }

  isAvailable = (): boolean => this.#deps.shop !== undefined

  /** Verifies purchases whenever Google Play reports one, the app becomes active, or the user changes. */
  initialize = () => {
    const { shop } = this.#deps
    if (this.#isStarted || !shop) return
    this.#isStarted = true
    this.#life.own(this.#retry.end)
    this.#life.own(
      shop.onPurchase(purchase => {
        if (!this.isPresenting)
          this.verifyAndConsume(purchase).catch(() => this.#retry.fail(purchase.purchaseToken))
      }),
    )
    this.#life.own(
      appEvents.on('APP_STATE_CHANGE', state => state === 'active' && this.#restoreInBackground()),
    )
    this.#life.own(appEvents.on('USER_INFO_UPDATED', this.#restoreInBackground))
  }

  end = () => this.#life.end()

  getPackages = async (): Promise<DiamondPackageList> => {
    const { data } = await fetchPackages(this.#deps.api, { payTool: PayTool.GOOGLE })
    const packages = data?.packageInfoList ?? []
    return { ...data, packageInfoList: packages.map(({ googleProduct: _old, ...one }) => one) }
  }

  queryProducts = async (productIds: string[]): Promise<Partial<PlayProduct>[]> => {
    const { shop } = this.#deps
    if (!shop) throw unavailable()
    if (!productIds.length) return []
    this.initialize()
    return shop.getProducts(productIds)
  }

  /** Adds Google Play's prices to the packages that it sells. */
  getPackagePrices = async (packages: DiamondPackage[]): Promise<DiamondPackage[]> => {
    const ids = packages.flatMap(({ googlePurchaseId }) => googlePurchaseId || [])
    const products = await this.queryProducts([...new Set(ids)])
    return packages.map(({ googleProduct: _old, ...one }) => {
      const { productId, formattedPrice, currency } =
        products.find(known => known.productId && known.productId === one.googlePurchaseId) ?? {}
      if (!productId || !formattedPrice || !currency) return one
      return { ...one, googleProduct: { productId, formattedPrice, currency } }
    })
  }

  /** Tries to have earlier purchases credited before a new one begins. */
  creditEarlierPurchases = async (): Promise<void> => {
    await this.restorePurchases()
    await Promise.allSettled(this.#processing.values())
  }

  /**
   * Orders, opens the payment sheet and has the purchase credited. A retry with the same `clientRequestId` continues
   * the same order.
   */
  pay = async (one: DiamondPackage, clientRequestId: string): Promise<Outcome> => {
    if (!this.#deps.shop) throw unavailable()
    if (this.isPresenting) throw failure('Google Play purchase in progress')
    const userId = this.#deps.session.userId()
    if (!userId || !one.googlePurchaseId || !one.productVersion) throw incomplete()
    this.initialize()
    this.isPresenting = true
    try {
      return await this.#buy(one, userId, clientRequestId)
    } finally {
      this.isPresenting = false
      this.#restoreInBackground()
    }
  }

  /** Has the server credit a purchase, then consumes it. Undefined if it isn't paid yet. */
  verifyAndConsume = async (purchase: PlayPurchase): Promise<Verification | undefined> => {
    if (purchase.status !== 'purchased') return
    const { purchaseToken, profileId, accountId } = purchase
    const userId = this.#deps.session.userId()
    // A purchase by another account stays pending until that account signs in again.
    if (!userId || !purchaseToken || !profileId || accountId !== shopAccount(userId))
      throw failure('Google Play purchase account mismatch')
    const running = this.#processing.get(purchaseToken)
    if (running) return running
    const work = this.#verify(purchase, userId).finally(() => this.#processing.delete(purchaseToken))
    this.#processing.set(purchaseToken, work)
    return work
  }

  /** Verifies all purchases of this user that aren't consumed. Failures are retried a minute later. */
  restorePurchases = async (): Promise<void> => {
    const { shop, session } = this.#deps
    const userId = session.userId()
    if (!shop || !userId) return
    let isWaiting = true
    try {
      const own = (await shop.getPurchases()).filter(({ accountId }) => accountId === shopAccount(userId))
      const settled = await Promise.allSettled(own.map(this.verifyAndConsume))
      for (const [index, { status }] of settled.entries())
        if (status === 'rejected') this.#retry.fail(own[index]!.purchaseToken)
      isWaiting = settled.some(one => one.status === 'rejected' || one.value?.consumptionPending)
    } finally {
      this.#retry.goOn(isWaiting)
    }
  }

  /** Skipped during a purchase: `pay` calls this again when it ends. */
  #restoreInBackground = () => {
    if (!this.isPresenting) this.restorePurchases().catch(() => {})
  }

  async #buy(
    { id: packageId, googlePurchaseId, productVersion }: DiamondPackage,
    userId: string,
    clientRequestId: string,
  ): Promise<Outcome> {
    const { data: order = {} } = await orderPackage(this.#deps.api, {
      userId,
      packageId,
      productVersion,
      clientRequestId,
      payTool: PayTool.GOOGLE,
    })
    const { orderNo, paymentState } = order
    const isFitting =
      order.payChannelOrderNo &&
      order.obfuscatedProfileId &&
      order.googlePurchaseId === googlePurchaseId &&
      String(order.productVersion) === String(productVersion) &&
      order.obfuscatedAccountId === shopAccount(userId)
    if (!orderNo || !isFitting) throw unusable('Invalid Google Play order parameters')
    this.#mustStillBe(userId)
    if (paymentState === 'SUCCESS') return { status: 'purchased', orderNo }
    if (paymentState !== 'PROCESSING') throw unusable('Invalid Google Play order state')

    const purchase = await this.#present(order, userId)
    if (purchase.status === 'pending') return { status: 'pending', orderNo }
    // Paid: if the server refuses now, the purchase is verified again later.
    const verified = await this.verifyAndConsume(purchase).catch(() => undefined)
    if (verified?.orderNo !== orderNo) throw failure('Google Play purchase order mismatch')
    return { status: 'purchased', orderNo }
  }

  async #present(order: PayInfo, userId: string): Promise<PlayPurchase> {
    const [product] = await this.queryProducts([order.googlePurchaseId!])
    const { productId, offerToken, priceAmountMicros, currency } = product ?? {}
    if (!productId || !offerToken || !Number(priceAmountMicros) || !currency) throw incomplete()
    this.#mustStillBe(userId)
    return this.#deps.shop!.startPurchase(
      productId,
      offerToken,
      priceAmountMicros!,
      currency,
      order.obfuscatedAccountId!,
      order.obfuscatedProfileId!,
    )
  }

  async #verify(
    { purchaseToken, productIds, profileId }: PlayPurchase,
    userId: string,
  ): Promise<Verification> {
    const { data = {} } = await this.#deps.api.mutate<Verification>('/api/badge/diamond/googlePlay/verify', {
      userId,
      purchaseToken,
      productId: productIds[0],
      obfuscatedProfileId: profileId,
      params_encrypt: true,
    })
    if (data.payStatus !== 'SUCCESS' || data.purchaseToken !== purchaseToken || !data.orderNo)
      throw failure('Google Play purchase verification pending')
    this.#mustStillBe(userId)
    tellCredited(purchaseToken)
    if (data.consumed) return data
    try {
      await this.#deps.shop!.consumePurchase(purchaseToken)
      return data
    } catch {
      return { ...data, consumptionPending: true }
    }
  }

  #mustStillBe(userId: string) {
    if (this.#deps.session.userId() !== userId) throw failure('Purchase account changed')
  }
}

export const GooglePlayBilling = new PlayBilling({
  api: ApiClient,
  session: UserCenter,
  shop: MarketConfig.isGlobal ? playStore : undefined,
})
