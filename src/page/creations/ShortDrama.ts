import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../core/background'
import { type Id, numericId, sameId } from '../../core/ids'
import { LatestTask, type Wait } from '../../core/LatestTask'
import { t } from '../../i18n/KeyedI18n'
import { Router } from '../../navigation/Router'
import { fetchRounds } from '../../services/chat/ChatRound'
import { PAID_ITEMS } from '../../services/diamonds/paidItems'
import { Wallet } from '../../services/diamonds/Wallet'
import { ApiClient } from '../../services/requests/ApiClient'
import { toast, toastError } from '../../services/Toast'
import type { ChatVM } from '../chat/ChatVM'
import type { Creations } from './Creations'
import { dramaOrder, missingForDrama, ROUNDS_A_MINUTE } from './dramaOrder'
import { DRAMA_LENGTHS, priceOf } from './GenerationPrices'
import { ShortDramaVoices, type VoiceRecord, type VoiceReference } from './ShortDramaVoices'

interface Precheck extends VoiceReference {
  /** The answer also holds prices, balance and number of rounds. */
  precheckAggregated?: boolean
  shortDramaCosts?: { durationMin?: unknown; diamond?: unknown }[]
  diamondBalance?: unknown
  chatRoundCount?: unknown
}

/**
 * A film of a few minutes that the server makes from the conversation with a role: state of its sheet, and the order.
 */
export class ShortDrama {
  readonly #chat
  readonly #owner: Creations
  readonly #checking = new LatestTask()
  readonly #listing = new LatestTask()
  readonly #ordering = new LatestTask()
  readonly voices: ShortDramaVoices
  showShortDramaModal = false
  showShortDramaVoicePicker = false
  /** In minutes. */
  shortDramaDuration = 1
  shortDramaPerspective: 'standard' | 'user_pov' = 'standard'
  shortDramaOrientation: 'portrait' | 'landscape' = 'landscape'
  /** Number of rounds in the conversation; limits the drama's length. Null while unknown. */
  shortDramaRoundCount: number | null = null
  shortDramaPrecheckError = false
  shortDramaSubmitting = false

  constructor(chat: Pick<ChatVM, 'model' | 'device' | 'sharedAlert'>, owner: Creations) {
    this.#chat = chat
    this.#owner = owner
    this.voices = new ShortDramaVoices(chat.model, this)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get shortDramaPrecheckLoading() {
    return this.#checking.isRunning
  }

  // Sheet

  onShortDramaPress() {
    const { model, device } = this.#chat
    if (this.showShortDramaModal) return
    if (!device.getUserId() || !model.currentRoleId) return toast(t('chat.toast.chat_history_load_failed'))
    this.shortDramaRoundCount = null
    this.voices.choose(null)
    this.shortDramaDuration = this.pricedLengths[0] ?? 1
    this.shortDramaPerspective = 'standard'
    this.shortDramaOrientation = 'landscape'
    this.showShortDramaModal = true
    background(this.loadShortDramaPrecheck(), 'check for a drama')
  }

  /** Also cancels requests in flight. */
  closeShortDramaModal() {
    for (const work of [this.#checking, this.#listing, this.#ordering, this.voices]) work.cancel()
    this.showShortDramaModal = false
    this.showShortDramaVoicePicker = false
    this.shortDramaPrecheckError = false
    this.shortDramaSubmitting = false
  }

  retryShortDramaPrecheck(onError = toastError) {
    if (this.showShortDramaModal && !this.shortDramaPrecheckLoading)
      background(this.loadShortDramaPrecheck(onError), 'check for a drama')
  }

  setShortDramaDuration(minutes: number) {
    const isChecked = !this.shortDramaPrecheckLoading && !this.shortDramaPrecheckError
    if (isChecked && this.#openLengths(this.shortDramaRoundCount ?? 0).some(length => length === minutes))
      this.shortDramaDuration = minutes
  }

  setShortDramaPerspective(perspective: 'standard' | 'user_pov') {
    if (this.shortDramaSubmitting) return
    this.shortDramaPerspective = perspective
    // Loading the portraits may have failed before.
    if (perspective === 'standard' && !this.#owner.studio.userPhotos.length)
      background(this.#loadUserPhotos(), 'list the portraits')
  }

  setShortDramaOrientation(orientation: 'portrait' | 'landscape') {
    this.shortDramaOrientation = orientation
  }

  onChooseShortDramaVoice() {
    this.showShortDramaVoicePicker = true
    background(this.voices.loadShortDramaVoices(), 'load the voices')
  }

  setShortDramaVoice(voice: VoiceRecord) {
    this.voices.choose(voice)
  }

  closeShortDramaVoicePicker() {
    this.showShortDramaVoicePicker = false
  }

  onManageShortDramaVoices() {
    Router.gotoPage('MyVoicePage')
  }

  // Checks before the order

  get pricedLengths() {
    const { shortDramaPrices } = this.#owner.prices
    return DRAMA_LENGTHS.filter(length => shortDramaPrices[length] !== undefined)
  }

  #openLengths(rounds: number) {
    return this.pricedLengths.filter(length => rounds >= ROUNDS_A_MINUTE * length)
  }

  /**
   * Loads prices and the number of rounds, which limit the length, and picks the shortest possible one if the chosen
   * one isn't.
   */
  async loadShortDramaPrecheck(onError = toastError): Promise<void> {
    const { model, device } = this.#chat
    const userId = device.getUserId() ?? ''
    const roleId = model.currentRoleId
    this.shortDramaPrecheckError = false
    background(this.#loadUserPhotos(onError), 'list the portraits')
    const checked = this.#checking.run(
      (_signal, wait) => this.#check(userId, roleId, wait, onError),
      rounds => {
        const open = this.#openLengths(rounds)
        const chosen = open.find(length => length === this.shortDramaDuration)
        this.shortDramaRoundCount = rounds
        this.shortDramaDuration = chosen ?? open[0] ?? this.pricedLengths[0] ?? 1
      },
      () => sameId(device.getUserId(), userId) && sameId(model.currentRoleId, roleId),
    )
    await checked.catch(error => {
      runInAction(() => (this.shortDramaPrecheckError = true))
      onError(error)
    })
  }

  async #loadUserPhotos(onError = toastError): Promise<void> {
    const listed = this.#listing.run(this.#owner.studio.listUserPhotos, photos =>
      this.#owner.studio.updateUserPhotos(photos),
    )
    await listed.catch(error => {
      // Portraits aren't needed in first person.
      if (this.shortDramaPerspective !== 'user_pov') onError(error)
    })
  }

  /** Returns the number of rounds, once the prices are loaded too. */
  async #check(userId: Id, roleId: Id, wait: Wait, onError: typeof toastError): Promise<number> {
    const params = { userId, roleId: numericId(roleId), includePrecheck: true }
    const tellBalance = Wallet.asking()
    const asked = ApiClient.query<Precheck>('/api/badge/role/shortDrama/lastVoice', params)
    const reply = await wait(asked.then(({ data }) => data).catch(() => undefined))
    background(this.voices.loadShortDramaVoices(reply, onError), 'load the voices')
    const known = reply?.precheckAggregated ? reply : undefined
    if (priceOf(known?.diamondBalance) !== null) tellBalance(known?.diamondBalance)
    this.#owner.prices.takeShortDramaCosts(known?.shortDramaCosts)
    const [rounds] = await wait(
      Promise.all([
        typeof known?.chatRoundCount === 'number' ? known.chatRoundCount : this.#countRounds(userId, roleId),
        this.pricedLengths.length ? undefined : this.#owner.prices.waitForCosts(),
      ]),
    )
    if (!this.pricedLengths.length) throw new Error(t('chat.toast.no_available_drama_duration'))
    return Math.max(0, rounds)
  }

  async #countRounds(userId: Id, roleId: Id): Promise<number> {
    const { total } = await fetchRounds({ userId, roleId, pageNum: 1, pageSize: 1, messageType: 1 })
    if (!Number.isFinite(total)) throw new Error(t('chat.toast.chat_history_load_failed'))
    return Number(total)
  }

  // Order

  /** Resolves with true if the drama was ordered and the sheet can close. */
  async onGenerateShortDrama(): Promise<boolean> {
    const { model } = this.#chat
    const isChecked = this.shortDramaRoundCount !== null && !this.shortDramaPrecheckError
    if (!isChecked || this.shortDramaPrecheckLoading || this.shortDramaSubmitting) return false
    const missing = missingForDrama(this.#chat, this.#owner, this)
    if (missing) {
      toast(missing)
      return false
    }
    const roleId = model.currentRoleId
    const order = dramaOrder(this.#chat, this.#owner, this)
    this.shortDramaSubmitting = true
    let isOrdered = false
    await this.#ordering.run(
      () =>
        this.#owner.studio.order(PAID_ITEMS.drama(roleId, order), {
          price: () => order.costDiamond,
          send: () => ApiClient.mutate('/api/badge/role/shortDrama/apply', order),
          onInsufficientDiamonds: this.#chat.sharedAlert.promptDiamonds,
        }),
      answer => {
        isOrdered = answer
        if (!answer) this.shortDramaSubmitting = false
      },
      () => sameId(model.currentRoleId, roleId),
    )
    return isOrdered
  }

  onShortDramaGenerateSuccess() {
    this.closeShortDramaModal()
    this.#owner.ordered('shortDrama')
  }
}
