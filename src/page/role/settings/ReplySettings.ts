import { makeAutoObservable, observableRef } from 'mobx'
import type { Id, OfRole } from '../../../core/ids'
import { t } from '../../../i18n/KeyedI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { ApiClient } from '../../../services/requests/ApiClient'
import { BracketTtsTypes, type ReplyConfigs, ReplyTypes } from '../../../services/roles/replyConfigs'
import { SavedChoice } from '../../../services/saved/SavedChoice'
import { toast, toastError } from '../../../services/Toast'

/** The settings of one person with one role. What the page asks for besides is told there. */
export interface ReplySettingsRecord {
  replySetting?: number
  bracketTts?: number
}

/** The phone's own device stands for the person, whatever badge the role is on. */
const whose = (roleId: Id) => ({
  userId: UserCenter.userId(),
  toySn: DeviceListService.getVirtualToySn(),
  roleId,
})

export const queryReplySettings = <Settings extends ReplySettingsRecord>(roleId: Id, wishes: object = {}) =>
  ApiClient.doPostRequest<Settings>('/api/user/queryReplySettings', { ...whose(roleId), ...wishes })

/** Saves some of the settings. */
export const postReplySettings = (roleId: Id, changes: object) =>
  ApiClient.doPostRequest('/api/user/replySettings', { ...whose(roleId), ...changes })

interface Wishes {
  replyType: number
  bracketTts: number
}

interface ReplySettingsOptions {
  saved?: (wishes: Wishes) => void
  /** A failure is told in the server's words; else a success has to be confirmed by its data. */
  givesReasons?: boolean
}

const DEFAULTS: Wishes = { replyType: ReplyTypes.INCLUDE, bracketTts: BracketTtsTypes.SILENT }

/** Whether a role also writes what it does, and reads that aloud. */
export class ReplySettings {
  readonly wishes: SavedChoice<Wishes>
  configs: ReplyConfigs = {}
  readonly #of: OfRole
  readonly #options: ReplySettingsOptions
  /** As the server has them, once it has said so. */
  #held = DEFAULTS
  /** What was chosen here, and the server may not have yet. */
  #changes: Partial<Wishes> = {}

  constructor(of: OfRole, options: ReplySettingsOptions = {}) {
    this.#of = of
    this.#options = options
    this.wishes = new SavedChoice(DEFAULTS, () => this.#save())
    makeAutoObservable(this, { wishes: false, configs: observableRef }, { autoBind: true })
  }

  get isOffered() {
    return Boolean(this.configs.key)
  }

  get replyType() {
    return this.wishes.value.replyType
  }

  get bracketTts() {
    return this.wishes.value.bracketTts
  }

  setConfigs(configs: unknown) {
    this.configs = Object(configs)
  }

  load(record: ReplySettingsRecord) {
    this.#take(record)
    this.wishes.load(this.#held)
  }

  #take({ replySetting = this.#held.replyType, bracketTts }: ReplySettingsRecord) {
    const isKnown = bracketTts === BracketTtsTypes.SILENT || bracketTts === BracketTtsTypes.SPEAK
    this.#held = { replyType: replySetting, bracketTts: isKnown ? bracketTts : this.#held.bracketTts }
  }

  /** Both go together, so what wasn't chosen here is asked first: another phone may have changed it. */
  async #save() {
    const { roleId } = this.#of
    const changes = this.#changes
    const { data } = await queryReplySettings(roleId)
    if (data) this.#take(data)
    const wishes = { ...this.#held, ...changes }
    const reply = await postReplySettings(roleId, {
      replySetting: wishes.replyType,
      bracketTts: wishes.bracketTts,
    })
    // Without words of its own, so that a toast shows the caller's.
    if (!this.#options.givesReasons && (reply.code !== 0 || !reply.data)) throw new Error('')
    this.#held = wishes
    if (changes === this.#changes) this.#changes = {}
    this.#options.saved?.(wishes)
  }

  async choose(change: Partial<Wishes>) {
    const before = this.wishes.value
    const wishes = { ...before, ...change }
    const isMarked = wishes.replyType === before.replyType && wishes.bracketTts === before.bracketTts
    // The mark may be the app's own, or the server may have another choice, which it never answered.
    if (isMarked && this.#held !== DEFAULTS && !this.wishes.isUnclear) return
    this.#changes = { ...this.#changes, ...change }
    try {
      if (!(await this.wishes.choose(wishes))) return
      if (!Object.keys(this.#changes).length) this.wishes.load(this.#held)
      toast(t('roleSettingNew.toast.setting_success'))
    } catch (error) {
      this.#changes = {}
      const failed = t('chat.toast.setting_failed')
      if (this.#options.givesReasons) toastError(error, failed)
      else toast(failed)
    }
  }
}
