import { MarketConfig } from '../../config/MarketConfig'
import { appEvents } from '../../core/AppEvents'
import { Scope } from '../../core/Scope'
import type { GooglePlayHost, PlayProduct, PlayPurchase } from '../../native/payments/googlePlay'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import {
  askForPackages,
  type DiamondPackage,
  type DiamondPackageList,
  orderPackage,
  PACKAGE_CHANGED,
  type PayInfo,
  PayTool,
} from './diamondOrders'
import { shopAccount } from './shopAccount'
import { playStore } from './shops'

/** What the server says of a purchase that it has credited. */
interface Verification {
  payStatus?: string
  purchaseToken?: string
  orderNo?: string
  consumed?: boolean
  /** The shop couldn't be told; the next look at it does. */
  consumptionPending?: boolean
}

/** What the billing stands on; tests build their own. */
interface BillingWorld {
  api: Pick<typeof ApiClient, 'doPostRequest'>
  session: Pick<typeof UserCenter, 'userId'>
  /** Nothing where diamonds aren't sold through Google Play. */
  shop: GooglePlayHost | undefined
}

const failure = (message: string, code?: string) => Object.assign(new Error(message), code && { code })
const unavailable = () => failure('Google Play Billing unavailable', 'BILLING_UNAVAILABLE')
const incomplete = () => failure('Google Play product unavailable', 'BILLING_4')

/** By the failure's code: what to tell the user, as a source text. */
const MESSAGES: Record<string, string> = {
  USER_CANCELED: '已取消支付',
  PRICE_CHANGED: '价格或钻石数量已更新，请确认后支付',
  [PACKAGE_CHANGED]: '价格或钻石数量已更新，请确认后支付',
  BILLING_4: '该商品暂不可购买，请稍后重试',
  BILLING_7: '存在未完成的购买，请稍后重试或查看钻石记录',
  BILLING_UNAVAILABLE: '谷歌支付暂不可用，请检查 Play 商店后重试',
  UNAVAILABLE: '谷歌支付暂不可用，请检查 Play 商店后重试',
  BILLING_3: '谷歌支付暂不可用，请检查 Play 商店后重试',
  'BILLING_-1': '无法连接谷歌支付，请检查网络后重试',
  BILLING_2: '无法连接谷歌支付，请检查网络后重试',
  BILLING_12: '无法连接谷歌支付，请检查网络后重试',
}

export const googlePayErrorMessage = (error: unknown): string =>
  MESSAGES[String((error as { code?: unknown } | undefined)?.code)] ??
  '支付暂未完成，请稍后重试或查看钻石记录'

/**
 * Diamonds bought in Google Play. The shop keeps a purchase until it is consumed, and that happens only once the server
 * has credited it: whatever was cut short is looked at again.
 */
export class PlayBilling {
  readonly #world: BillingWorld
  readonly #life = new Scope()
  #isStarted = false
  /** A purchase runs; it looks after the others at its end. */
  isPresenting = false
  /** By purchase token. */
  readonly #processing = new Map<string, Promise<Verification>>()
  /** What this run of the app has ordered: the request ids by order. */
  readonly #requests = new Map<string, string>()

  constructor(world: BillingWorld) {
    this.#world = world
  }

  isAvailable = (): boolean => this.#world.shop !== undefined

  /** From now on it follows the shop, every return to the app and every change of user. */
  initialize = () => {
    const { shop } = this.#world
    if (this.#isStarted || !shop) return
    this.#isStarted = true
    const unlessPresenting = (run: () => Promise<unknown>) => {
      if (!this.isPresenting) run().catch(() => {})
    }
    this.#life.own(shop.onPurchase(purchase => unlessPresenting(() => this.verifyAndConsume(purchase))))
    this.#life.own(
      appEvents.on('APP_STATE_CHANGE', state => {
        if (state === 'active') unlessPresenting(this.restorePurchases)
      }),
    )
    this.#life.own(appEvents.on('USER_INFO_UPDATED', () => unlessPresenting(this.restorePurchases)))
  }

  end = () => this.#life.end()

  getPackages = async (): Promise<DiamondPackageList> => {
    const { data } = await askForPackages(this.#world.api, { payTool: PayTool.GOOGLE })
    const packages = data?.packageInfoList ?? []
    return { ...data, packageInfoList: packages.map(({ googleProduct: _old, ...one }) => one) }
  }

  queryProducts = async (productIds: string[]): Promise<Partial<PlayProduct>[]> => {
    const { shop } = this.#world
    if (!shop) throw unavailable()
    if (!productIds.length) return []
    this.initialize()
    return shop.getProducts(productIds)
  }

  /** The same packages with the shop's own prices, as far as it has any. */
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

  /** From the order to the credited diamonds. The same request id is the same order. */
  pay = async (
    { id: packageId, googlePurchaseId, productVersion }: DiamondPackage,
    clientRequestId: string,
  ): Promise<{ status: 'purchased' | 'pending'; orderNo: string }> => {
    if (!this.#world.shop) throw unavailable()
    if (this.isPresenting) throw failure('Google Play purchase in progress')
    const userId = this.#world.session.userId()
    if (!userId || !googlePurchaseId || !productVersion) throw incomplete()
    this.initialize()
    this.isPresenting = true
    try {
      await this.restorePurchases()
      await Promise.allSettled(this.#processing.values())
      this.#mustStillBe(userId)
      const { data: order = {} } = await orderPackage(this.#world.api, {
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
      if (!orderNo || !isFitting) throw failure('Invalid Google Play order parameters')
      this.#requests.set(orderNo, clientRequestId)
      this.#mustStillBe(userId)
      if (paymentState === 'SUCCESS') return { status: 'purchased', orderNo }
      if (paymentState !== 'PROCESSING') throw failure('Invalid Google Play order state')

      const purchase = await this.#present(order, userId)
      if (purchase.status === 'pending') return { status: 'pending', orderNo }
      const verified = await this.verifyAndConsume(purchase)
      if (verified?.orderNo !== orderNo) throw failure('Google Play purchase order mismatch')
      return { status: 'purchased', orderNo }
    } finally {
      this.isPresenting = false
      this.restorePurchases().catch(() => {})
    }
  }

  /** Has the server credit a purchase, then tells the shop. Nothing for one that isn't paid yet. */
  verifyAndConsume = async (purchase: PlayPurchase): Promise<Verification | undefined> => {
    if (purchase.status !== 'purchased') return
    const { purchaseToken, profileId, accountId } = purchase
    const userId = this.#world.session.userId()
    // Another account's purchase waits on this phone until they are back.
    if (!userId || !purchaseToken || !profileId || accountId !== shopAccount(userId))
      throw failure('Google Play purchase account mismatch')
    const running = this.#processing.get(purchaseToken)
    if (running) return running
    const work = this.#verify(purchase, userId).finally(() => this.#processing.delete(purchaseToken))
    this.#processing.set(purchaseToken, work)
    return work
  }

  /** Looks at every purchase that the shop still holds; nothing for one that couldn't be settled. */
  restorePurchases = async (): Promise<(Verification | undefined)[] | undefined> => {
    const { shop, session } = this.#world
    if (!shop || !session.userId()) return
    const purchases = await shop.getPurchases()
    return Promise.all(purchases.map(one => this.verifyAndConsume(one).catch(() => undefined)))
  }

  async #present(order: PayInfo, userId: string): Promise<PlayPurchase> {
    const [product] = await this.queryProducts([order.googlePurchaseId!])
    const { productId, offerToken, priceAmountMicros, currency } = product ?? {}
    if (!productId || !offerToken || !Number(priceAmountMicros) || !currency) throw incomplete()
    this.#mustStillBe(userId)
    return this.#world.shop!.startPurchase(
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
    const { data = {} } = await this.#world.api.doPostRequest<Verification>(
      '/api/badge/diamond/googlePlay/verify',
      {
        userId,
        purchaseToken,
        productId: productIds[0],
        obfuscatedProfileId: profileId,
        params_encrypt: true,
      },
    )
    if (data.payStatus !== 'SUCCESS' || data.purchaseToken !== purchaseToken || !data.orderNo)
      throw failure('Google Play purchase verification pending')
    this.#mustStillBe(userId)
    appEvents.emit('DIAMONDS_CREDITED', this.#requests.get(data.orderNo))
    if (data.consumed) return data
    try {
      await this.#world.shop!.consumePurchase(purchaseToken)
      return data
    } catch {
      return { ...data, consumptionPending: true }
    }
  }

  #mustStillBe(userId: string) {
    if (this.#world.session.userId() !== userId) throw failure('Purchase account changed')
  }
}

export const GooglePlayBilling = new PlayBilling({
  api: ApiClient,
  session: UserCenter,
  shop: MarketConfig.isGlobal ? playStore : undefined,
})
