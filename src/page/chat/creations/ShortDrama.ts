import { makeAutoObservable, runInAction } from 'mobx'
import type { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { background } from '../../../core/background'
import { type Id, numericId, sameId } from '../../../core/ids'
import { Latest, type Wait } from '../../../core/Latest'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import { Wallet } from '../../../services/diamonds/Wallet'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toast, toastError } from '../../../services/Toast'
import type { VoiceRecord } from './CreationsModel'
import { type DramaOrderHost, dramaOrder, missingForDrama, ROUNDS_A_MINUTE } from './dramaOrder'
import {
  DRAMA_LENGTHS,
  type GenerationPrices,
  type GenerationPricesHost,
  parseShortDramaCosts,
  priceOf,
} from './GenerationPrices'
import { ShortDramaVoices, type VoiceReference } from './ShortDramaVoices'
import type { Studio } from './Studio'

export type ShortDramaHost = GenerationPricesHost &
  DramaOrderHost & {
    readonly sharedAlert: Pick<ScreenAlert, 'promptDiamonds'>
  }

interface Precheck extends VoiceReference {
  /** The reply holds all that is needed. */
  precheckAggregated?: boolean
  shortDramaCosts?: { durationMin?: unknown; diamond?: unknown }[]
  diamondBalance?: unknown
  chatRoundCount?: unknown
}

/** A film of a few minutes that the server makes from the conversation with a role: its sheet and its order. */
export class ShortDrama {
  readonly #chat: ShortDramaHost
  readonly #prices: GenerationPrices
  readonly #studio: Studio
  readonly #checking = new Latest()
  readonly #listing = new Latest()
  readonly #ordering = new Latest()
  readonly voices: ShortDramaVoices

  constructor(chat: ShortDramaHost, prices: GenerationPrices, studio: Studio) {
    this.#chat = chat
    this.#prices = prices
    this.#studio = studio
    this.voices = new ShortDramaVoices(chat.model)
    makeAutoObservable(this, { voices: false }, { autoBind: true })
  }

  // The sheet

  onShortDramaPress() {
    const { model, connection } = this.#chat
    const { creations } = model
    if (creations.showShortDramaModal) return
    if (!connection.getUserId() || !model.currentRoleId)
      return toast(t('chat.toast.chat_history_load_failed'))
    creations.shortDramaRoundCount = null
    creations.shortDramaVoice = null
    creations.shortDramaDuration = this.pricedLengths[0] ?? 1
    creations.shortDramaPerspective = 'standard'
    creations.shortDramaOrientation = 'landscape'
    creations.showShortDramaModal = true
    background(this.loadShortDramaPrecheck(), 'check for a drama')
  }

  /** Whatever is still on its way is dropped. */
  closeShortDramaModal() {
    const { creations } = this.#chat.model
    for (const work of [this.#checking, this.#listing, this.#ordering, this.voices]) work.cancel()
    creations.showShortDramaModal = false
    creations.showShortDramaVoicePicker = false
    creations.shortDramaPrecheckLoading = false
    creations.shortDramaPrecheckError = false
    creations.shortDramaSubmitting = false
  }

  retryShortDramaPrecheck() {
    const { creations } = this.#chat.model
    if (creations.showShortDramaModal && !creations.shortDramaPrecheckLoading)
      background(this.loadShortDramaPrecheck(), 'check for a drama')
  }

  setShortDramaDuration(minutes: number) {
    const { creations } = this.#chat.model
    const isChecked = !creations.shortDramaPrecheckLoading && !creations.shortDramaPrecheckError
    if (
      isChecked &&
      this.#openLengths(creations.shortDramaRoundCount ?? 0).some(length => length === minutes)
    )
      creations.shortDramaDuration = minutes
  }

  setShortDramaPerspective(perspective: 'standard' | 'user_pov') {
    if (!this.#chat.model.creations.shortDramaSubmitting)
      this.#chat.model.creations.shortDramaPerspective = perspective
  }

  setShortDramaOrientation(orientation: 'portrait' | 'landscape') {
    this.#chat.model.creations.shortDramaOrientation = orientation
  }

  onChooseShortDramaVoice() {
    this.#chat.model.creations.showShortDramaVoicePicker = true
    background(this.voices.loadShortDramaVoices(), 'load the voices')
  }

  setShortDramaVoice(voice: VoiceRecord) {
    this.#chat.model.creations.shortDramaVoice = voice
  }

  closeShortDramaVoicePicker() {
    this.#chat.model.creations.showShortDramaVoicePicker = false
  }

  onManageShortDramaVoices() {
    Router.gotoPage('MyVoicePage')
  }

  // What can be ordered

  get pricedLengths() {
    const { shortDramaPrices } = this.#chat.model.creations
    return DRAMA_LENGTHS.filter(length => shortDramaPrices[length] !== undefined)
  }

  #openLengths(rounds: number) {
    return this.pricedLengths.filter(length => rounds >= ROUNDS_A_MINUTE * length)
  }

  /** Prices, and how long the two have talked: both decide how long a drama can be. */
  async loadShortDramaPrecheck(): Promise<void> {
    const { model, connection } = this.#chat
    const { creations } = model
    const userId = connection.getUserId() ?? ''
    const roleId = model.currentRoleId
    creations.shortDramaPrecheckLoading = true
    creations.shortDramaPrecheckError = false
    background(this.#loadUserPhotos(), 'list the portraits')
    const checked = this.#checking.run(
      (_signal, wait) => this.#check(userId, roleId, wait),
      rounds => {
        const open = this.#openLengths(rounds)
        const chosen = open.find(length => length === creations.shortDramaDuration)
        creations.shortDramaRoundCount = rounds
        creations.shortDramaDuration = chosen ?? open[0] ?? this.pricedLengths[0] ?? 1
        creations.shortDramaPrecheckLoading = false
      },
      () => sameId(connection.getUserId(), userId) && sameId(model.currentRoleId, roleId),
    )
    await checked.catch(error => {
      runInAction(() => {
        creations.shortDramaPrecheckError = true
        creations.shortDramaPrecheckLoading = false
      })
      toastError(error)
    })
  }

  async #loadUserPhotos(): Promise<void> {
    const listed = this.#listing.run(this.#studio.listUserPhotos, photos =>
      this.#studio.updateUserPhotos(photos),
    )
    await listed.catch(error => {
      // The user's view needs no portrait.
      if (this.#chat.model.creations.shortDramaPerspective !== 'user_pov') toastError(error)
    })
  }

  /** Gives the rounds; the prices stand in the model then. */
  async #check(userId: Id, roleId: Id, wait: Wait): Promise<number> {
    const { creations } = this.#chat.model
    const params = { userId, roleId: numericId(roleId), includePrecheck: true }
    const tellBalance = Wallet.asking()
    const asked = ApiClient.doPostRequest<Precheck>('/api/badge/role/shortDrama/lastVoice', params)
    const reply = await wait(asked.then(({ data }) => data).catch(() => undefined))
    background(this.voices.loadShortDramaVoices(reply), 'load the voices')
    const known = reply?.precheckAggregated ? reply : undefined
    if (priceOf(known?.diamondBalance) !== null) tellBalance(known?.diamondBalance)
    runInAction(() => {
      const prices = parseShortDramaCosts(known?.shortDramaCosts)
      if (Object.keys(prices).length) creations.shortDramaPrices = prices
    })
    const [rounds] = await wait(
      Promise.all([
        typeof known?.chatRoundCount === 'number' ? known.chatRoundCount : this.#countRounds(userId, roleId),
        this.pricedLengths.length ? undefined : this.#prices.waitForCosts(),
      ]),
    )
    if (!this.pricedLengths.length) throw new Error(t('chat.toast.no_available_drama_duration'))
    return Math.max(0, rounds)
  }

  async #countRounds(userId: Id, roleId: Id): Promise<number> {
    const { data } = await ApiClient.doPostRequest<{ total?: number }>('/api/scc/infra/message/page', {
      userId,
      roleNo: String(roleId),
      pageNum: 1,
      pageSize: 1,
      tag: '聊天',
      messageType: 1,
    })
    if (!Number.isFinite(data?.total)) throw new Error(t('chat.toast.chat_history_load_failed'))
    return Number(data?.total)
  }

  // The order

  /** True when the drama was ordered: the sheet can go. */
  async onGenerateShortDrama(): Promise<boolean> {
    const { model } = this.#chat
    const { creations } = model
    const isChecked = creations.shortDramaRoundCount !== null && !creations.shortDramaPrecheckError
    if (!isChecked || creations.shortDramaPrecheckLoading || creations.shortDramaSubmitting) return false
    const missing = missingForDrama(this.#chat)
    if (missing) {
      toast(missing)
      return false
    }
    const roleId = model.currentRoleId
    creations.shortDramaSubmitting = true
    let isOrdered = false
    await this.#ordering.run(
      () =>
        this.#studio.order('drama', {
          send: () => ApiClient.doPostRequest('/api/badge/role/shortDrama/apply', dramaOrder(this.#chat)),
          poor: this.#chat.sharedAlert.promptDiamonds,
        }),
      answer => {
        isOrdered = answer
        if (!answer) creations.shortDramaSubmitting = false
      },
      () => sameId(model.currentRoleId, roleId),
    )
    return isOrdered
  }

  /** Its sheet goes, and the choice that led to it: a notice tells that the drama is being made. */
  onShortDramaGenerateSuccess() {
    const { creations } = this.#chat.model
    this.closeShortDramaModal()
    creations.showSelfieModal = false
    creations.momentGeneratingType = 'shortDrama'
    creations.showMomentGeneratingModal = true
  }
}
