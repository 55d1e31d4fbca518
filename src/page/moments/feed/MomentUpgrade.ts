import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { t } from '../../../i18n/KeyedI18n'
import { Checkout } from '../../../services/diamonds/Checkout'
import { PAID_ITEMS } from '../../../services/diamonds/paidItems'
import { ApiClient } from '../../../services/requests/ApiClient'
import { RoleVideoTier } from '../../../services/schedule/RoleVideoTier'
import { tierPrice } from '../../../services/schedule/videoSeconds'
import { canUpgradeMoment, levelInProgress, type Moment, MomentLevel } from './Moment'
import type { RoleMomentVM } from './RoleMomentVM'

/** Orders pictures for a text moment, or a film for one with pictures. */
export class MomentUpgrade {
  readonly #host: RoleMomentVM
  readonly #checkout = new Checkout()
  readonly tier = new RoleVideoTier()
  /** The moment whose price is shown for confirmation. */
  target?: Moment

  constructor(host: RoleMomentVM) {
    this.#host = host
    makeAutoObservable(this, { target: observableRef }, { autoBind: true })
  }

  get isFilm() {
    return this.target?.currentLevel === MomentLevel.IMAGE
  }

  /** Whether the user can choose the film's length. */
  get hasLength() {
    return this.isFilm && tierPrice(this.target?.upgradeBaseCostDiamond, 5) !== null
  }

  get title() {
    return t(this.isFilm ? 'roleMoment.generate_video.title' : 'roleMoment.generate_image.title')
  }

  #latest = (moment: Moment): Moment => this.#host.latest(moment) ?? moment

  /** Returns the latest price: polling may change it while the dialog is open. */
  #priceOf(moment: Moment): number {
    const { currentLevel, upgradeBaseCostDiamond, upgradeCostDiamond = 0 } = this.#latest(moment)
    const isOfLength = currentLevel === MomentLevel.IMAGE && this.tier.ready
    return (isOfLength ? tierPrice(upgradeBaseCostDiamond, this.tier.seconds) : null) ?? upgradeCostDiamond
  }

  get message() {
    return t(this.isFilm ? 'roleMoment.generate_video.confirm_short' : 'roleMoment.generate_image.message', {
      values: { upgradeCostDiamond: String(this.target ? this.#priceOf(this.target) : 0) },
    })
  }

  open(moment: Moment | undefined) {
    if (!moment || !canUpgradeMoment(moment)) return
    this.target = moment
    if (this.isFilm) void this.tier.load(this.#host.roleId)
  }

  close() {
    this.target = undefined
  }

  async confirm(): Promise<void> {
    const { target, isFilm } = this
    this.close()
    if (!target) return
    const { roleId } = this.#host
    const price = () => this.#priceOf(target)
    const shown = price()
    const { libraryId, upgradeTargetLevel: targetType } = target
    const isRaised = async () => {
      await this.#host.reread([String(libraryId)])
      const now = this.#latest(target)
      return levelInProgress(now) !== undefined || now.currentLevel !== target.currentLevel
    }
    const isOrdered = await this.#checkout.purchase(PAID_ITEMS.raisedMoment(libraryId, targetType), {
      price,
      confirmPrice: isFilm ? this.tier.flush : undefined,
      wasBoughtMeanwhile: isRaised,
      // The diamond records don't contain what a pack has paid for.
      wasDelivered: () => isRaised().catch(() => undefined),
      prepare: this.#host.deviceSn,
      send: async () => {
        const order = { roleId, deviceSn: await this.#host.deviceSn(), libraryId, targetType }
        await ApiClient.mutate('/api/userRoleSchedule/upgradeSchedule', order)
      },
    })
    if (isOrdered) this.#host.upgradeOrdered(target)
    // Asks again, with the new price.
    else if (price() !== shown) runInAction(() => (this.target = this.#latest(target)))
  }

  end() {
    this.#checkout.end()
    this.tier.dispose()
  }
}
