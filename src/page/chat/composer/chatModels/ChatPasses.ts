import { makeAutoObservable } from 'mobx'
import { Scope } from '../../../../core/Scope'
import { t } from '../../../../i18n/KeyedI18n'
import { ownToySn } from '../../../../services/devices/ownToySn'
import { Checkout } from '../../../../services/diamonds/Checkout'
import { PAID_ITEMS } from '../../../../services/diamonds/paidItems'
import { buyProp } from '../../../../services/props/propShop'
import { MAX_REPLICATION_LAG, RecentWrite } from '../../../../services/RecentWrite'
import { NoAnswer } from '../../../../services/requests/ApiResponse'
import { toast, toastLong } from '../../../../services/Toast'
import {
  type CurrentTier,
  levelOf,
  type PurchaseGuide,
  type PurchaseKind,
  type TierCard,
} from './ChatModelInfo'
import type { ChatModelVM } from './ChatModelVM'

/** The amount that is charged and recorded: an upgrade costs only the difference. */
const costOf = ({ payAmount, price = 0 }: TierCard) => payAmount ?? price

/** The chat passes: the user's current one, those for sale, and the sheet that sells them. */
export class ChatPasses {
  readonly #models: ChatModelVM
  readonly checkout = new Checkout()
  readonly #bought = new RecentWrite<TierCard>()
  /** The selection in the purchase sheet, and what it cost then: the passes may be loaded again meanwhile. */
  selected?: { propId: TierCard['propId']; cost: number } = undefined

  constructor(models: ChatModelVM) {
    this.#models = models
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** The pass selected in the purchase sheet, which is open while there is one. */
  get confirmCard(): TierCard | undefined {
    return this.purchaseCards.find(({ propId }) => propId === this.selected?.propId)
  }

  get buying() {
    return this.checkout.isBusy
  }

  get #tierCards(): TierCard[] {
    return this.#models.info?.tierCards ?? []
  }

  get currentTier(): CurrentTier | undefined {
    const { info } = this.#models
    if (!info?.currentTier) return undefined
    const card = this.#cardOf(info.currentTier)
    return {
      tier: info.currentTier,
      name: info.currentTierName || card?.propName || info.currentTier,
      level: levelOf({ level: info.currentTierLevel }) ?? levelOf(card),
      endDate: info.currentTierEndDateText || info.currentTierEndDate || '',
    }
  }

  /** The passes for sale, lowest first. */
  get purchaseCards(): TierCard[] {
    return this.#tierCards
      .filter(({ propId }) => propId)
      .sort((one, other) => (levelOf(one) ?? 0) - (levelOf(other) ?? 0))
  }

  /** The lowest pass that includes the selected model; undefined if the model is free already. */
  get guide(): PurchaseGuide | undefined {
    const model = this.#models.enabled ? this.#models.selectedModel : undefined
    const needed = levelOf(this.#cardOf(model?.requiredTier))
    if (needed === undefined || model?.unlimited) return undefined
    const card = this.purchaseCards.find(one => one.purchasable && (levelOf(one) ?? 0) >= needed)
    return card && { card, kind: this.purchaseKind(), models: this.#modelsOf(card) }
  }

  /** The pass selected when the sheet opens; undefined if the user has the highest one. */
  get defaultPurchaseCard(): TierCard | undefined {
    const held = this.currentTier?.level
    const needed = levelOf(this.#cardOf(this.#models.selectedModel?.requiredTier))
    const above = (level: number) => this.purchaseCards.filter(card => (levelOf(card) ?? 0) >= level)
    let cards = this.purchaseCards
    if (held !== undefined) cards = cards.filter(card => !this.isHeldOrLowerCard(card))
    else if (needed !== undefined && above(needed).length) cards = above(needed)
    return cards.find(({ purchasable }) => purchasable) ?? cards[0]
  }

  isHeldOrLowerCard(card: TierCard): boolean {
    const held = this.currentTier?.level
    const level = levelOf(card)
    return held !== undefined && level !== undefined && level <= held
  }

  canBuy(card: TierCard | undefined): card is TierCard {
    return card?.purchasable === true && !this.isHeldOrLowerCard(card) && !this.buying
  }

  purchaseKind(card?: TierCard): PurchaseKind {
    if (card && this.isHeldOrLowerCard(card)) return 'current'
    return this.currentTier ? 'upgrade' : 'open'
  }

  guideForCard(card: TierCard): PurchaseGuide {
    return { card, kind: this.purchaseKind(card), models: this.#modelsOf(card) }
  }

  #cardOf(tier: string | undefined) {
    return this.#tierCards.find(card => card.tier === tier)
  }

  #modelsOf(card: TierCard): string[] {
    const level = levelOf(card) ?? 0
    return this.#models.models
      .filter(
        ({ requiredTier }) => (levelOf(this.#cardOf(requiredTier)) ?? Number.POSITIVE_INFINITY) <= level,
      )
      .map(({ name }) => name)
  }

  // The purchase sheet

  openPurchase() {
    if (!this.buying) this.#select(this.defaultPurchaseCard)
  }

  selectPurchaseCard(card: TierCard) {
    if (this.canBuy(card)) this.#select(card)
  }

  #select(card: TierCard | undefined) {
    this.selected = card && { propId: card.propId, cost: costOf(card) }
  }

  cancelBuy() {
    this.selected = undefined
  }

  /** Buys the selected pass; the sheet closes at once. */
  async confirmBuy(onInsufficientDiamonds: () => void): Promise<boolean> {
    const { selected, confirmCard: card } = this
    this.selected = undefined
    if (!selected || !this.canBuy(card)) return false
    // The price may have risen just before the press.
    if (costOf(card) > selected.cost) {
      toastLong(t('common.text.price_arrived'))
      return false
    }
    const lesser = this.purchaseCards.filter(this.isHeldOrLowerCard)
    const isHeld = async () => {
      await this.#models.loadAnew()
      // The server would sell the pass bought last once more, or a better one at its full price.
      if (this.isBehind()) await new Scope().pause(MAX_REPLICATION_LAG).then(this.#models.loadAnew)
      if (this.#models.hasFailed) throw new NoAnswer()
      return this.isHeldOrLowerCard(card)
    }
    const held = isHeld()
    const isBought = await this.checkout.purchase(PAID_ITEMS.chatPass(card, lesser), {
      // An upgrade costs more once the old pass has ended.
      price: () => costOf(this.#tierCards.find(({ propId }) => propId === card.propId) ?? card),
      prices: { load: () => this.#models.loadAnew() },
      wasBoughtMeanwhile: () => held,
      // The price depends on the pass that the user has: without an answer nothing is ordered.
      confirmPrice: () => held.then(() => true),
      prepare: ownToySn,
      send: () => buyProp(card),
      wasDelivered: isHeld,
      onInsufficientDiamonds,
    })
    if (!isBought) return false
    toast(t('chat.vm.toast.buy_success'))
    this.#bought.confirm(card)
    await this.#models.loadAnew()
    return true
  }

  /** True if the server that has answered doesn't know of a purchase yet. It is asked again soon. */
  isBehind(): boolean {
    return this.#bought.rejectsAsStale(card => !this.isHeldOrLowerCard(card), this.#models.load)
  }

  end() {
    this.#bought.end()
    this.checkout.end()
  }
}
