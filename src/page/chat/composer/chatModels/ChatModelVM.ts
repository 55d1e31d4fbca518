import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { MarketConfig } from '../../../../config/MarketConfig'
import { background } from '../../../../core/background'
import { Latest } from '../../../../core/Latest'
import { createLog } from '../../../../core/log'
import { t } from '../../../../i18n/KeyedI18n'
import { storage } from '../../../../native/storage'
import { ApiClient } from '../../../../services/ApiClient'
import { isRefusal } from '../../../../services/ApiResponse'
import { ResponseCode } from '../../../../services/ResponseCode'
import { toast, toastError } from '../../../../services/Toast'
import { UserCenter } from '../../../../services/UserCenter'
import type { ChatScreenModel } from '../../ChatScreenModel'
import type { Connection } from '../../connection/Connection'
import {
  type ChatModelInfo,
  type ChatModelItem,
  type CurrentTier,
  levelOf,
  type PurchaseGuide,
  type PurchaseKind,
  serverDay,
  type TierCard,
} from './ChatModelInfo'
import { countText } from './ChatModelTexts'

const log = createLog('ChatModelVM')

const storageKey = () => `chatModel:selected:${UserCenter.userId() || 'guest'}`

/** What this part may ask of the home store. */
export interface ChatModelHost {
  readonly model: ChatScreenModel
  readonly connection: Pick<Connection, 'getToySn'>
}

/** Which model answers the user, and the passes that make models free. Only abroad, and only for who is signed in. */
export class ChatModelVM {
  readonly #chat: ChatModelHost
  readonly #loading = new Latest()
  #answer?: Promise<void>
  /** The models that the user's pass covered when they were last asked for. */
  #unlimited = new Set<string>()
  /** A pass's last day about which the server has been asked already. */
  #askedEnd?: string

  info: ChatModelInfo | null = null
  /** The last question about the models had no answer. */
  hasFailed = false
  selectedModelId = ''
  buying = false
  /** The pass that is marked in the purchase sheet, which is open as long as there is one. */
  confirmCard: TierCard | null = null

  constructor(chat: ChatModelHost) {
    this.#chat = chat
    makeAutoObservable(this, { info: observableRef, confirmCard: observableRef }, { autoBind: true })
  }

  /** The user may choose a model at all. */
  get isOffered() {
    return MarketConfig.isGlobal && this.#chat.model.isLoggedIn
  }

  get enabled() {
    return this.isOffered && this.info?.enabled === true && this.models.length > 0
  }

  get models(): ChatModelItem[] {
    return this.info?.models ?? []
  }

  get tierCards(): TierCard[] {
    return this.info?.tierCards ?? []
  }

  /** A choice that is no longer offered gives way to the server's. */
  get selectedModel(): ChatModelItem | undefined {
    const find = (id?: string) => this.models.find(({ modelId }) => modelId === id)
    return find(this.selectedModelId) ?? find(this.info?.defaultModelId) ?? this.models[0]
  }

  // Loading

  /** Asks for models and passes. Who comes while it runs waits for the same answer; it never fails. */
  load(): Promise<void> {
    if (!MarketConfig.isGlobal || UserCenter.isNotLogin()) return Promise.resolve()
    if (!this.#answer || !this.#loading.isRunning) this.#answer = this.#ask()
    return this.#answer
  }

  async #ask() {
    this.hasFailed = false
    try {
      await this.#loading.run(
        () =>
          Promise.all([
            ApiClient.doPostRequest<ChatModelInfo>('/api/badge/chatModel/info'),
            storage.getItem(storageKey()).catch(() => null),
          ]),
        ([{ data }, stored]) => {
          this.info = data ?? null
          this.selectedModelId = stored ?? ''
          this.selectedModelId = this.selectedModel?.modelId ?? ''
          this.#tellLostPass()
        },
      )
    } catch (error) {
      log.warn('chatModel load failed', { error })
      runInAction(() => {
        this.hasFailed = true
      })
    }
  }

  /** The chosen model costs diamonds again. */
  #tellLostPass() {
    const model = this.selectedModel
    if (model && !model.unlimited && this.#unlimited.has(model.modelId)) {
      const { name, diamondPerRound: price = 0 } = model
      toast(
        countText(price, 'chat.toast.your_chat_pass_has_expired', 'chat.text.your_chat_pass_has_expired', {
          model: name,
          price,
        }),
      )
    }
    this.#unlimited = new Set(this.models.filter(one => one.unlimited === true).map(one => one.modelId))
  }

  /** The model for the next round; nothing where nobody chooses. */
  listenModelId(): string | undefined {
    if (!this.enabled) return
    const end = this.currentTier?.endDate
    if (end !== undefined && serverDay() > end && end !== this.#askedEnd)
      background(this.#askAboutEnd(end), 'ask about the pass')
    return this.selectedModel?.modelId
  }

  /** The pass should be over: the server knows whether a newer one has taken its place. */
  async #askAboutEnd(end: string) {
    await this.load()
    if (this.currentTier?.endDate !== end) this.#askedEnd = end
  }

  selectModel(modelId: string) {
    if (!this.models.some(model => model.modelId === modelId)) return
    this.selectedModelId = modelId
    storage.setItem(storageKey(), modelId).catch(() => {})
  }

  // Passes

  get currentTier(): CurrentTier | undefined {
    const { info } = this
    if (!info?.currentTier) return undefined
    const card = this.#cardOf(info.currentTier)
    return {
      tier: info.currentTier,
      name: info.currentTierName || card?.propName || info.currentTier,
      level: levelOf({ level: info.currentTierLevel }) ?? levelOf(card),
      endDate: info.currentTierEndDateText || info.currentTierEndDate || '',
    }
  }

  /** Those that are sold, the smallest first. */
  get purchaseCards(): TierCard[] {
    return this.tierCards
      .filter(({ propId }) => propId)
      .sort((one, other) => (levelOf(one) ?? 0) - (levelOf(other) ?? 0))
  }

  /** A hint at the smallest pass that covers the chosen model; none when that costs nothing anyway. */
  get guide(): PurchaseGuide | undefined {
    const model = this.enabled ? this.selectedModel : undefined
    const needed = levelOf(this.#cardOf(model?.requiredTier))
    if (needed === undefined || model?.unlimited) return undefined
    const card = this.purchaseCards.find(one => one.purchasable && (levelOf(one) ?? 0) >= needed)
    return card && { card, kind: this.purchaseKind(), models: this.#modelsOf(card) }
  }

  /** What the purchase sheet opens with; none when the user has the highest pass. */
  get defaultPurchaseCard(): TierCard | undefined {
    const held = this.currentTier?.level
    const needed = levelOf(this.#cardOf(this.selectedModel?.requiredTier))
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

  canBuy(card: TierCard | null): card is TierCard {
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
    return this.tierCards.find(card => card.tier === tier)
  }

  #modelsOf(card: TierCard): string[] {
    const level = levelOf(card) ?? 0
    return this.models
      .filter(
        ({ requiredTier }) => (levelOf(this.#cardOf(requiredTier)) ?? Number.POSITIVE_INFINITY) <= level,
      )
      .map(({ name }) => name)
  }

  // The purchase sheet

  openPurchase() {
    if (!this.buying) this.confirmCard = this.defaultPurchaseCard ?? null
  }

  selectPurchaseCard(card: TierCard) {
    if (this.canBuy(card)) this.confirmCard = card
  }

  cancelBuy() {
    this.confirmCard = null
  }

  /** Buys the marked pass; the sheet closes at once. "tooFewDiamonds" is for the caller to tell. */
  async confirmBuy(): Promise<'bought' | 'tooFewDiamonds' | 'failed'> {
    const card = this.confirmCard
    if (!this.canBuy(card)) return 'failed'
    this.confirmCard = null
    this.buying = true
    try {
      await ApiClient.doPostRequest('/api/badge/prop/buy', {
        propId: card.propId,
        price: card.price,
        deviceSn: this.#chat.connection.getToySn(),
        params_encrypt: true,
      })
      toast(t('chat.vm.toast.buy_success'))
      // What was asked before knows nothing of the pass.
      this.#loading.cancel()
      await this.load()
      return 'bought'
    } catch (error) {
      if (isRefusal(error, ResponseCode.DIAMONDS_INSUFFICIENT)) return 'tooFewDiamonds'
      toastError(error)
      return 'failed'
    } finally {
      runInAction(() => {
        this.buying = false
      })
    }
  }

  /** Another user, or none. */
  reset() {
    this.#loading.cancel()
    this.#unlimited = new Set()
    this.#askedEnd = undefined
    this.info = null
    this.hasFailed = false
    this.selectedModelId = ''
    this.confirmCard = null
    this.buying = false
  }

  end() {
    this.#loading.cancel()
  }
}
