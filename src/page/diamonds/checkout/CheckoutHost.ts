import type { Scope } from '../../../core/Scope'
import type { Screens } from '../../../navigation/Screens'
import type { DiamondPackage } from '../../../services/recharge/diamondOrders'
import type { PackageLoader } from '../PackageLoader'
import type { RechargeModel } from '../RechargeModel'
import type { RechargeWorld } from '../RechargeWorld'

/** What a way to pay may ask of the diamond page's store. */
export interface CheckoutHost {
  readonly world: RechargeWorld
  readonly model: RechargeModel
  /** As long as the page is open. */
  readonly life: Scope
  /** Who opened the page: nothing is bought for anybody else. */
  readonly userId: string
  /** Runs one purchase at a time, under the overlay; tells its failure. */
  checkOut(work: () => Promise<unknown>): Promise<void>
  /**
   * Buys once earlier purchases are settled. Nothing when one of them has just been credited: that is what people try to
   * buy again. They are told, and pay for nothing more.
   */
  buyAfter<Bought>(settled: Promise<unknown>, buy: () => Promise<Bought>): Promise<Bought | undefined>
  /** Throws when somebody else has signed in. */
  mustBeSameUser(): void
  fetchDiamondData(options?: { silent?: boolean }): Promise<void>
  readonly packages: Pick<PackageLoader, 'refreshBalance'>
  showResult(order: Omit<Screens['DiamondResultPage'], 'fromPage'>): void
}

/** What every order says of its package; numbers may come as text. */
export const packageFields = ({ id, price }: DiamondPackage) => ({ packageId: id, price: price ?? 0 })
