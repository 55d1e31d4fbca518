import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { Latest, type Wait } from '../../../core/Latest'
import { type TextKey, t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import { ApiClient, isRefusal } from '../../../services/ApiClient'
import { ResponseCode } from '../../../services/ResponseCode'
import { toast, toastError } from '../../../services/Toast'
import type { SharedAlert } from '../alert/SharedAlert'
import type { VoiceRecord } from '../ChatScreenModel'
import type { Connection } from '../connection/Connection'
import { numericId, type RoleId, sameId } from '../frames'
import type { Roles } from '../roles/Roles'
import {
  DRAMA_LENGTHS,
  type GenerationPrices,
  type GenerationPricesHost,
  parseShortDramaCosts,
} from './GenerationPrices'
import { ShortDramaVoices, type VoiceReference } from './ShortDramaVoices'

/** So much has to be said for a minute of drama. */
const ROUNDS_A_MINUTE = 60

export interface ShortDramaHost extends GenerationPricesHost {
  readonly connection: Pick<Connection, 'getUserId' | 'getToySn'>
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
    const missing = this.#missing()
    if (missing) {
      toast(missing)
      return false
    }
    const roleId = model.currentRoleId
    model.shortDramaSubmitting = true
    try {
      return await this.#ordering.run(
        () => ApiClient.doPostRequest('/api/badge/role/shortDrama/apply', this.#order()),
        undefined,
        () => sameId(model.currentRoleId, roleId),
      )
    } catch (error) {
      runInAction(() => this.#refused(error))
      return false
    }
  }

  /** What the user still has to do, in words. */
  #missing(): string | undefined {
    const { model, connection } = this.#chat
    const minutes = model.shortDramaDuration
    const rounds = ROUNDS_A_MINUTE * minutes
    if ((model.shortDramaRoundCount ?? 0) < rounds)
      return t('chat.toast.insufficient_rounds_drama', { values: { rounds, minutes } })
    const needsUser = model.shortDramaPerspective === 'standard'
    const faults: [isFault: boolean, text: TextKey][] = [
      [needsUser && !model.shortDramaVoice, 'chat.short_drama.voice.placeholder'],
      [needsUser && !model.selectedUserPhotoId, 'chat.toast.select_my_image'],
      [!connection.getUserId(), 'chat.toast.user_info_failed'],
      [!model.currentRoleId || !connection.getToySn(), 'chat.toast.select_role_device_first'],
      [model.shortDramaPrices[minutes] === undefined, 'chat.toast.drama_price_failed'],
      [needsUser && !voiceFields(this.#voice), 'chat.toast.voice_info_failed'],
    ]
    const fault = faults.find(([isFault]) => isFault)
    return fault && t(fault[1])
  }

  /** A voice that came without its source is one of the user's own if it sounds like one. */
  get #voice(): VoiceRecord {
    const { shortDramaVoice: voice, shortDramaCloneVoiceList } = this.#chat.model
    if (voice?.shortDramaVoiceSource) return voice
    const own = shortDramaCloneVoiceList.find(({ ttsValue }) => ttsValue && ttsValue === voice?.ttsValue)
    return own ?? { ...voice, shortDramaVoiceSource: 1 }
  }

  #order() {
    const { model, connection } = this.#chat
    const minutes = model.shortDramaDuration
    return {
      userId: connection.getUserId(),
      roleId: model.currentRoleId,
      deviceSn: connection.getToySn(),
      durationMin: minutes,
      aspectRatio: model.shortDramaOrientation === 'portrait' ? 1 : 2,
      cameraPerspective: model.shortDramaPerspective,
      ...(model.shortDramaPerspective === 'standard' && {
        ...voiceFields(this.#voice),
        photoId: model.selectedUserPhotoId,
      }),
      costDiamond: model.shortDramaPrices[minutes],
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

/** Nothing when the voice can't be named to the server. */
function voiceFields({ shortDramaVoiceSource, id, ttsValue }: VoiceRecord) {
  if (shortDramaVoiceSource === 2) return id ? { voiceSource: 2, voiceId: id } : undefined
  return ttsValue ? { voiceSource: 1, ttsValue } : undefined
}
