import type { Scope } from '../../../core/Scope'
import type { Screens } from '../../../navigation/Screens'
import type { DiamondPackage } from '../../../services/recharge/diamondOrders'
import type { PackageLoader } from '../PackageLoader'
import type { RechargeModel } from '../RechargeModel'
import type { RechargeWorld } from '../RechargeWorld'

/** What a way to pay may use of `MyDiamondVM`. */
export interface CheckoutHost {
  readonly world: RechargeWorld
  readonly model: RechargeModel
  /** Ends when the page closes. */
  readonly life: Scope
  /** The user who opened the page. Purchases for anyone else are refused. */
  readonly userId: string
  isSameUser(): boolean
  /** Runs one purchase at a time, under a blocking spinner. Shows its failure. */
  checkOut(work: () => Promise<unknown>): Promise<void>
  /**
   * Buys once earlier purchases are settled. Resolves with undefined, without buying, if one of them has just been
   * credited: most likely the user is trying to buy the same again.
   */
  buyAfter<Bought>(settled: Promise<unknown>, buy: () => Promise<Bought>): Promise<Bought | undefined>
  /** Throws if the page has closed or another user has signed in. */
  mustBeSameUser(): void
  fetchDiamondData(options?: { silent?: boolean }): Promise<void>
  readonly packages: Pick<PackageLoader, 'refreshBalance'>
  showResult(order: Omit<Screens['DiamondResultPage'], 'fromPage'>): void
}

/** The package's fields in every order. */
export const packageFields = ({ id, price }: DiamondPackage) => ({ packageId: id, price: price ?? 0 })
