import { makeAutoObservable, observableRef } from 'mobx'
import { AsyncLock } from '../../../core/AsyncLock'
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

/** Whether a role also writes what it does, and reads that aloud. */
export class ReplySettings {
  readonly #of: OfRole
  readonly #options: ReplySettingsOptions
  readonly #saving = new AsyncLock()
  readonly #choices = {
    replyType: this.#choice('replyType', ReplyTypes.INCLUDE),
    bracketTts: this.#choice('bracketTts', BracketTtsTypes.SILENT),
  }
  configs: ReplyConfigs = {}

  constructor(of: OfRole, options: ReplySettingsOptions = {}) {
    this.#of = of
    this.#options = options
    makeAutoObservable(this, { configs: observableRef }, { autoBind: true })
  }

  #choice(name: keyof Wishes, usual: number) {
    return new SavedChoice(usual, value => this.#saving.synchronized(() => this.#save({ [name]: value })))
  }

  get isOffered() {
    return Boolean(this.configs.key)
  }

  get replyType() {
    return this.#choices.replyType.value
  }

  get bracketTts() {
    return this.#choices.bracketTts.value
  }

  setConfigs(configs: unknown) {
    this.configs = Object(configs)
  }

  /** Tells later whether nothing was chosen since: only then an answer to a question of now counts. */
  since(): () => boolean {
    const choices = Object.values(this.#choices).map(choice => choice.since())
    return () => choices.every(isCurrent => isCurrent())
  }

  load({ replySetting, bracketTts }: ReplySettingsRecord) {
    const { replyType, bracketTts: brackets } = this.#choices
    const isKnown = bracketTts === BracketTtsTypes.SILENT || bracketTts === BracketTtsTypes.SPEAK
    replyType.load(replySetting ?? replyType.held)
    brackets.load(isKnown ? bracketTts : brackets.held)
  }

  /** Both go together, so the other one is asked first: another phone may have changed it. */
  async #save(change: Partial<Wishes>) {
    const { roleId } = this.#of
    const { data } = await queryReplySettings(roleId)
    if (data) this.load(data)
    const { replyType, bracketTts } = this.#choices
    const wishes = { replyType: replyType.held, bracketTts: bracketTts.held, ...change }
    const reply = await postReplySettings(roleId, {
      replySetting: wishes.replyType,
      bracketTts: wishes.bracketTts,
    })
    // Without words of its own, so that a toast shows the caller's.
    if (!this.#options.givesReasons && (reply.code !== 0 || !reply.data)) throw new Error('')
    this.#options.saved?.(wishes)
  }

  async choose(change: Partial<Wishes>) {
    const chosen = (Object.keys(change) as (keyof Wishes)[]).filter(name => {
      const { value, isUnclear } = this.#choices[name]
      return value !== change[name] || isUnclear
    })
    try {
      const saved = await Promise.all(chosen.map(name => this.#choices[name].choose(change[name]!)))
      if (saved.includes(true)) toast(t('roleSettingNew.toast.setting_success'))
    } catch (error) {
      const failed = t('chat.toast.setting_failed')
      if (this.#options.givesReasons) toastError(error, failed)
      else toast(failed)
    }
  }
}
