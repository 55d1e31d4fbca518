import { runInAction } from 'mobx'
import { AppState } from 'react-native'
import { LatestTask } from '../../core/LatestTask'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import type { AppleIapHost, StorePrice } from '../../native/payments/appleIap'
import type { DiamondPackage } from '../../services/recharge/diamondOrders'
import type { MyDiamondVM } from './MyDiamondVM'
import { SHOP_FIELDS, storePriceOf, withStorePrice } from './priceTexts'

/** Adds the App Store's prices to the packages that it sells. */
async function attachAppleProducts(
  packages: readonly DiamondPackage[],
  shop: Pick<AppleIapHost, 'getProducts'>,
): Promise<DiamondPackage[]> {
  const ids = [...new Set(packages.flatMap(({ applePurchaseId }) => applePurchaseId || []))]
  const products = ids.length ? ((await shop.getProducts?.(ids)) ?? []) : []
  const prices = products.filter(
    (price): price is StorePrice => !!price.productId && !!price.formattedPrice && !!price.currency,
  )
  return packages.map(one =>
    withStorePrice(
      one,
      'apple_iap',
      prices.find(({ productId }) => productId === one.applePurchaseId),
    ),
  )
}

/** The server's prices are in dollars: they only show if the store takes longer. */
const PATIENCE = 2 * SECOND

/** Loads the prices of App Store or Google Play. Shows cached ones until the store has answered. */
export class StorePriceLoader {
  readonly #host: MyDiamondVM
  readonly #request = new LatestTask()
  readonly #patience = new Scope()

  constructor(host: MyDiamondVM) {
    this.#host = host
  }

  /** Called when the packages are reloaded: prices of the old ones no longer apply. */
  cancel = this.#request.cancel

  start = () => this.#host.deps.prices.observePriceSession(this.onPriceSessionChange)

  load = async () => {
    const { deps, model, isSameUser } = this.#host
    const shop = model.channel === 'apple_iap' || model.channel === 'google_play' ? model.channel : undefined
    if (!shop || model.loading || !model.packagesList.length) return
    this.#patience.clear()
    this.#setAsking(true)
    // The App Store doesn't answer apps in the background: it is asked at the return.
    if (shop === 'apple_iap' && AppState.currentState === 'background') return
    const session = deps.prices.currentPriceSession()
    const known = session?.get(shop)
    const { id } = SHOP_FIELDS[shop]
    model.reprice(one => withStorePrice(one, shop, storePriceOf(one, shop) ?? known?.get(one[id]!)))
    this.#patience.after(PATIENCE, () => this.#setAsking(false))
    try {
      await this.#request.run(
        () =>
          shop === 'apple_iap'
            ? attachAppleProducts(model.packagesList, deps.appStore)
            : deps.googlePlay.getPackagePrices([...model.packagesList]),
        packages => {
          const priced = packages.flatMap(one => storePriceOf(one, shop) ?? [])
          const prices = new Map(priced.map(price => [price.productId, price]))
          model.reprice(one => withStorePrice(one, shop, prices.get(one[id]!)))
          session?.set(shop, prices)
          this.#setAsking(false)
        },
        isSameUser,
      )
    } catch {
      model.reprice(one => withStorePrice(one, shop))
      session?.delete(shop)
      this.#setAsking(false)
    }
  }

  #setAsking(isAskingShop: boolean) {
    runInAction(() => Object.assign(this.#host.model, { isAskingShop }))
  }

  /** Reloads the prices: while the app was away, the store's country may have changed. */
  onPriceSessionChange = (isActive: boolean) => {
    const { model, isSameUser } = this.#host
    if (!model.usesStorePayment) return
    this.cancel()
    // Behind other apps no price shows: the screen returns as it was drawn last.
    this.#patience.clear()
    this.#setAsking(!isActive || model.loading)
    model.reprice(({ appleProduct: _apple, googleProduct: _google, ...one }) => one)
    if (isActive && !model.loading && isSameUser()) void this.load()
  }
}
