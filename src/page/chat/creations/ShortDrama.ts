import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { Latest, type Wait } from '../../../core/Latest'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import { ApiClient } from '../../../services/ApiClient'
import { isRefusal } from '../../../services/ApiResponse'
import { ResponseCode } from '../../../services/ResponseCode'
import { toast, toastError } from '../../../services/Toast'
import type { VoiceRecord } from '../ChatScreenModel'
import { numericId, type RoleId, sameId } from '../frames'
import type { Roles } from '../roles/Roles'
import type { SharedAlert } from '../sheets/SharedAlert'
import { type DramaOrderHost, dramaOrder, missingForDrama, ROUNDS_A_MINUTE } from './dramaOrder'
import {
  DRAMA_LENGTHS,
  type GenerationPrices,
  type GenerationPricesHost,
  parseShortDramaCosts,
} from './GenerationPrices'
import { ShortDramaVoices, type VoiceReference } from './ShortDramaVoices'

export type ShortDramaHost = GenerationPricesHost &
  DramaOrderHost & {
    readonly sharedAlert: Pick<SharedAlert, 'promptDiamonds'>
    readonly roles: Pick<Roles, 'handleRoleExpired'>
  }

interface Precheck extends VoiceReference {
  /** The reply holds all that is needed. */
  precheckAggregated?: boolean
  shortDramaCosts?: { durationMin?: unknown; diamond?: unknown }[]
  diamondBalance?: number
  chatRoundCount?: unknown
}

/** A film of a few minutes that the server makes from the conversation with a role: its sheet and its order. */
export class ShortDrama {
  readonly #chat: ShortDramaHost
  readonly #prices: GenerationPrices
  readonly #checking = new Latest()
  readonly #ordering = new Latest()
  readonly voices: ShortDramaVoices

  constructor(chat: ShortDramaHost, prices: GenerationPrices) {
    this.#chat = chat
    this.#prices = prices
    this.voices = new ShortDramaVoices(chat.model)
    makeAutoObservable(this, { voices: false }, { autoBind: true })
  }

  // The sheet

  onShortDramaPress() {
    const { model, connection } = this.#chat
    if (model.showShortDramaModal) return
    if (!connection.getUserId() || !model.currentRoleId)
      return toast(t('chat.toast.chat_history_load_failed'))
    model.shortDramaRoundCount = null
    model.shortDramaVoice = null
    model.shortDramaDuration = this.#pricedLengths[0] ?? 1
    model.shortDramaPerspective = 'standard'
    model.shortDramaOrientation = 'landscape'
    model.showShortDramaModal = true
    background(this.loadShortDramaPrecheck(), 'check for a drama')
  }

  /** Whatever is still on its way is dropped. */
  closeShortDramaModal() {
    const { model } = this.#chat
    for (const work of [this.#checking, this.#ordering, this.voices]) work.cancel()
    model.showShortDramaModal = false
    model.showShortDramaVoicePicker = false
    model.shortDramaPrecheckLoading = false
    model.shortDramaPrecheckError = false
    model.shortDramaSubmitting = false
  }

  retryShortDramaPrecheck() {
    const { model } = this.#chat
    if (model.showShortDramaModal && !model.shortDramaPrecheckLoading)
      background(this.loadShortDramaPrecheck(), 'check for a drama')
  }

  setShortDramaDuration(minutes: number) {
    const { model } = this.#chat
    const isChecked = !model.shortDramaPrecheckLoading && !model.shortDramaPrecheckError
    if (isChecked && this.#openLengths(model.shortDramaRoundCount ?? 0).some(length => length === minutes))
      model.shortDramaDuration = minutes
  }

  setShortDramaPerspective(perspective: 'standard' | 'user_pov') {
    if (!this.#chat.model.shortDramaSubmitting) this.#chat.model.shortDramaPerspective = perspective
  }

  setShortDramaOrientation(orientation: 'portrait' | 'landscape') {
    this.#chat.model.shortDramaOrientation = orientation
  }

  onChooseShortDramaVoice() {
    this.#chat.model.showShortDramaVoicePicker = true
    background(this.voices.loadShortDramaVoices(), 'load the voices')
  }

  setShortDramaVoice(voice: VoiceRecord) {
    this.#chat.model.shortDramaVoice = voice
  }

  closeShortDramaVoicePicker() {
    this.#chat.model.showShortDramaVoicePicker = false
  }

  onManageShortDramaVoices() {
    Router.gotoPage('MyVoicePage')
  }

  // What can be ordered

  get #pricedLengths() {
    const { shortDramaPrices } = this.#chat.model
    return DRAMA_LENGTHS.filter(length => shortDramaPrices[length] !== undefined)
  }

  #openLengths(rounds: number) {
    return this.#pricedLengths.filter(length => rounds >= ROUNDS_A_MINUTE * length)
  }

  /** Prices, and how long the two have talked: both decide how long a drama can be. */
  async loadShortDramaPrecheck(): Promise<void> {
    const { model, connection } = this.#chat
    const userId = connection.getUserId() ?? ''
    const roleId = model.currentRoleId
    model.shortDramaPrecheckLoading = true
    model.shortDramaPrecheckError = false
    const checked = this.#checking.run(
      (_signal, wait) => this.#check(userId, roleId, wait),
      rounds => {
        const open = this.#openLengths(rounds)
        const chosen = open.find(length => length === model.shortDramaDuration)
        model.shortDramaRoundCount = rounds
        model.shortDramaDuration = chosen ?? open[0] ?? this.#pricedLengths[0] ?? 1
        model.shortDramaPrecheckLoading = false
      },
      () => sameId(connection.getUserId(), userId) && sameId(model.currentRoleId, roleId),
    )
    await checked.catch(error => {
      runInAction(() => {
        model.shortDramaPrecheckError = true
        model.shortDramaPrecheckLoading = false
      })
      toastError(error)
    })
  }

  /** Gives the rounds; the prices stand in the model then. */
  async #check(userId: RoleId, roleId: RoleId, wait: Wait): Promise<number> {
    const { model } = this.#chat
    const params = { userId, roleId: numericId(roleId), includePrecheck: true }
    const asked = ApiClient.doPostRequest<Precheck>('/api/badge/role/shortDrama/lastVoice', params)
    const reply = await wait(asked.then(({ data }) => data).catch(() => undefined))
    background(this.voices.loadShortDramaVoices(reply), 'load the voices')
    const known = reply?.precheckAggregated ? reply : undefined
    runInAction(() => {
      const prices = parseShortDramaCosts(known?.shortDramaCosts)
      if (Object.keys(prices).length) model.shortDramaPrices = prices
      if (Number.isFinite(known?.diamondBalance)) model.selfieDiamondBalance = Number(known?.diamondBalance)
    })
    const [rounds] = await wait(
      Promise.all([
        typeof known?.chatRoundCount === 'number' ? known.chatRoundCount : this.#countRounds(userId, roleId),
        this.#pricedLengths.length ? undefined : this.#prices.loadIfNeeded(),
      ]),
    )
    if (!this.#pricedLengths.length) throw new Error(t('chat.toast.no_available_drama_duration'))
    return Math.max(0, rounds)
  }

  async #countRounds(userId: RoleId, roleId: RoleId): Promise<number> {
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
    const isChecked = model.shortDramaRoundCount !== null && !model.shortDramaPrecheckError
    if (!isChecked || model.shortDramaPrecheckLoading || model.shortDramaSubmitting) return false
    const missing = missingForDrama(this.#chat)
    if (missing) {
      toast(missing)
      return false
    }
    const roleId = model.currentRoleId
    model.shortDramaSubmitting = true
    try {
      return await this.#ordering.run(
        () => ApiClient.doPostRequest('/api/badge/role/shortDrama/apply', dramaOrder(this.#chat)),
        undefined,
        () => sameId(model.currentRoleId, roleId),
      )
    } catch (error) {
      runInAction(() => this.#refused(error))
      return false
    }
  }

  #refused(error: unknown) {
    const { model, roles, sharedAlert } = this.#chat
    model.shortDramaSubmitting = false
    if (isRefusal(error, ResponseCode.DIAMONDS_INSUFFICIENT)) sharedAlert.promptDiamonds()
    else if (isRefusal(error, ResponseCode.ROLE_EXPIRED) && model.currentRole)
      roles.handleRoleExpired(model.currentRole)
    else toastError(error)
  }

  /** The sheet has gone: a notice tells that the drama is being made. */
  onShortDramaGenerateSuccess() {
    const { model } = this.#chat
    this.closeShortDramaModal()
    model.momentGeneratingType = 'shortDrama'
    model.showMomentGeneratingModal = true
  }
}
