import { makeAutoObservable, observableRef, reaction, runInAction } from 'mobx'
import { ScreenAlert } from '../../components/dialogs/ScreenAlert'
import { Scope } from '../../core/Scope'
import { MINUTE, SECOND } from '../../core/time'
import { tryFetchUser } from '../../services/account/fetchUser'
import { UserCenter } from '../../services/account/UserCenter'
import { ownToySn } from '../../services/devices/ownToySn'
import { Checkout } from '../../services/diamonds/Checkout'
import { PAID_ITEMS } from '../../services/diamonds/paidItems'
import { Wallet } from '../../services/diamonds/Wallet'
import { keepLoaded } from '../../services/keepLoaded'
import { ServerRecord } from '../../services/lists/ServerRecord'
import { buyProp, listProps } from '../../services/props/propShop'
import { instantOf, type PropItem } from '../../services/props/propUtil'
import { serverNow } from '../../services/requests/serverNow'
import type { UserInfo } from '../../services/saved/LocalCacheStore'
import { toastError } from '../../services/Toast'

/** Minimum time between reloads: several offers may end in the same second. */
const MIN_RELOAD_INTERVAL = 2 * SECOND

/**
 * The server's clock is known only to half a minute, so an offer that has ended may still be listed. The list is then
 * loaded again after this delay.
 */
const RELOAD_DELAY = 5 * SECOND
const ENDS_WITHIN = 2 * MINUTE

function hasJustEnded({ deadlineTimestamp }: PropItem) {
  const since = serverNow() - instantOf(deadlineTimestamp)
  return since >= 0 && since < ENDS_WITHIN
}

/** Groups props by shelf, keeping the server's order. */
function groupProps(items: readonly PropItem[]) {
  const monthlyCards = items.filter(({ ifInfiniteCount }) => ifInfiniteCount === 1)
  const others = items.filter(item => !monthlyCards.includes(item))
  const isForMoments = ({ plotType }: PropItem) => plotType === 2 || plotType === 3
  return {
    monthlyCards,
    /** Packs for pictures before packs for films. */
    momentProps: others.filter(isForMoments).sort((one, other) => one.plotType! - other.plotType!),
    chatProps: others.filter(item => !isForMoments(item)),
  }
}

type Shelves = ReturnType<typeof groupProps>
const NOTHING = groupProps([])

export class PropStoreVM {
  readonly list = new ServerRecord(
    async (): Promise<Shelves> => {
      if (!UserCenter.isLogin()) return NOTHING
      return groupProps((await listProps()).commonProps)
    },
    { isReasonShown: true },
  )
  userInfo: UserInfo & { avatar?: string; name?: string } = {}
  selectedProp?: PropItem = undefined
  showConfirmModal = false
  showSuccessModal = false
  readonly alert = new ScreenAlert('PropStorePage')
  readonly #checkout = new Checkout()
  readonly #life = new Scope()
  #reloadedAt = Number.NEGATIVE_INFINITY

  constructor() {
    makeAutoObservable(this, { userInfo: observableRef, selectedProp: observableRef }, { autoBind: true })
  }

  start() {
    this.#life.own(keepLoaded(this.#loadHeader))
    this.#life.own(this.#checkout.end)
    this.#life.own(this.list.start())
    this.#life.own(reaction(() => this.shelves, this.#askAgain))
    return this.#life.end
  }

  #askAgain = ({ monthlyCards }: Shelves) => {
    if (monthlyCards.some(hasJustEnded)) this.#life.after(RELOAD_DELAY, this.list.revalidate)
  }

  /** Diamonds may have been spent or bought on other pages. */
  reappeared() {
    Wallet.refresh()
  }

  get shelves(): Shelves {
    return this.list.value ?? NOTHING
  }

  onRefresh() {
    if (UserCenter.isLogin()) Wallet.load().catch(toastError)
    void this.list.refresh()
  }

  onCountdownEnd() {
    if (Date.now() - this.#reloadedAt < MIN_RELOAD_INTERVAL) return
    this.#reloadedAt = Date.now()
    void this.list.revalidate()
  }

  // Buying

  onBuyProp(item: PropItem) {
    this.selectedProp = item
    this.showConfirmModal = true
  }

  onCancelConfirm() {
    this.showConfirmModal = false
    this.selectedProp = undefined
  }

  async onConfirmPurchase() {
    this.showConfirmModal = false
    if (!this.selectedProp) return
    const { selectedProp } = this
    const isPaid = await this.#checkout.purchase(PAID_ITEMS.prop(selectedProp), {
      price: () => selectedProp.price ?? 0,
      prepare: ownToySn,
      send: () => buyProp(selectedProp),
      onInsufficientDiamonds: this.alert.promptDiamonds,
      prices: this.list,
    })
    if (!isPaid) return
    void this.list.load()
    runInAction(() => (this.showSuccessModal = true))
  }

  onSuccessModalClose() {
    this.showSuccessModal = false
    this.selectedProp = undefined
  }

  #loadHeader = async () => {
    if (UserCenter.isLogin()) await Promise.all([Wallet.load(), this.#loadUser()])
  }

  /** Silent after a failure: the shop works without name and picture. */
  async #loadUser() {
    const user = this.userInfo.name ? undefined : await tryFetchUser()
    if (user) runInAction(() => (this.userInfo = user))
  }
}
