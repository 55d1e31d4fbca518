import { compareStructural as isSame, makeAutoObservable, observableRef } from 'mobx'
import { AsyncLock } from '../../../core/AsyncLock'
import type { Id, OfRole } from '../../../core/ids'
import { t } from '../../../i18n/KeyedI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import { ownToySn } from '../../../services/devices/ownToySn'
import { RecentWrite } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { BracketTtsTypes, type ReplyConfigs, ReplyTypes } from '../../../services/roles/replyConfigs'
import { OptimisticSetting } from '../../../services/saved/OptimisticSetting'
import { toast, toastError } from '../../../services/Toast'

/** Reply settings of one user and role. Callers may request further fields. */
export interface ReplySettingsRecord {
  replySetting?: number
  bracketTts?: number
}

/** Settings belong to the phone's virtual device, also while the role is on a badge. */
const whose = async (roleId: Id) => ({ userId: UserCenter.userId(), toySn: await ownToySn(), roleId })

export const queryReplySettings = async <Settings extends ReplySettingsRecord>(
  roleId: Id,
  wishes: object = {},
) => ApiClient.query<Settings>('/api/user/queryReplySettings', { ...(await whose(roleId)), ...wishes })

export const postReplySettings = async (roleId: Id, changes: object) =>
  ApiClient.mutate('/api/user/replySettings', { ...(await whose(roleId)), ...changes })

interface Wishes {
  replyType: number
  bracketTts: number
}

const locks = new Map<string, AsyncLock>()

/** Returns the role's lock, which all screens share: a save from one that has closed may still be in flight. */
function lockOf(roleId: Id): AsyncLock {
  const lock = locks.get(String(roleId)) ?? new AsyncLock()
  locks.set(String(roleId), lock)
  return lock
}

interface ReplySettingsOptions {
  saved?: (wishes: Wishes) => void
  /**
   * True: a failure shows the server's message. False: it shows a general one, and a reply without data counts as a
   * failure.
   */
  givesReasons?: boolean
}

/** Whether replies contain text in brackets, and whether it is read aloud. */
export class ReplySettings {
  readonly #of: OfRole
  readonly #options: ReplySettingsOptions
  readonly #isSameUser = UserCenter.sameUserCheck()
  readonly #choices = {
    replyType: this.#choice('replyType', ReplyTypes.INCLUDE),
    bracketTts: this.#choice('bracketTts', BracketTtsTypes.SILENT),
  }
  readonly #saved = new RecentWrite<Wishes>()
  /** The server may have these, too, after a save without a response. */
  #sent?: Wishes
  configs: ReplyConfigs = {}

  constructor(of: OfRole, options: ReplySettingsOptions = {}) {
    this.#of = of
    this.#options = options
    makeAutoObservable(this, { configs: observableRef }, { autoBind: true })
  }

  #choice(name: keyof Wishes, usual: number) {
    const field = name === 'replyType' ? 'replySetting' : 'bracketTts'
    return new OptimisticSetting(usual, {
      save: value => lockOf(this.#of.roleId).synchronized(() => this.#save({ [name]: value })),
      isSaved: async value => (await queryReplySettings(this.#of.roleId)).data?.[field] === value,
      saved: () => {
        this.#saved.confirm(this.#held)
        this.#options.saved?.(this.#held)
      },
    })
  }

  /** The server's settings, as last known. */
  get #held(): Wishes {
    const { replyType, bracketTts } = this.#choices
    return { replyType: replyType.serverValue, bracketTts: bracketTts.serverValue }
  }

  get isOffered() {
    return Boolean(this.configs.key)
  }

  get isUnclear() {
    return Object.values(this.#choices).some(({ isUnclear }) => isUnclear)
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

  /**
   * Call before a request. The returned function tells whether its response is still current: false once the user has
   * chosen something.
   */
  since(): () => boolean {
    const choices = Object.values(this.#choices).map(choice => choice.since())
    return () => choices.every(isCurrent => isCurrent())
  }

  load({ replySetting, bracketTts }: ReplySettingsRecord) {
    const { replyType, bracketTts: brackets } = this.#choices
    const answer = { replyType: replySetting, bracketTts }
    const isOlder = (saved: Wishes) => !isSame(answer, saved) && !isSame(answer, this.#sent)
    if (this.#saved.rejectsAsStale(isOlder)) return
    const isKnown = bracketTts === BracketTtsTypes.SILENT || bracketTts === BracketTtsTypes.SPEAK
    replyType.setServerValue(replySetting ?? replyType.serverValue)
    brackets.setServerValue(isKnown ? bracketTts : brackets.serverValue)
  }

  /** The server takes both settings together: loads the other one first, as another phone may have changed it. */
  async #save(change: Partial<Wishes>) {
    const { roleId } = this.#of
    const { data } = await queryReplySettings(roleId)
    // The choice would be saved for whoever has signed in meanwhile.
    if (!this.#isSameUser()) throw new Error('')
    if (data) this.load(data)
    const held = this.#held
    const wishes = { ...held, ...change }
    this.#sent = wishes
    const reply = await postReplySettings(roleId, {
      replySetting: wishes.replyType,
      bracketTts: wishes.bracketTts,
    })
    // An empty message makes the toast show the general one.
    if (!this.#options.givesReasons && (reply.code !== 0 || !reply.data)) throw new Error('')
  }

  async choose(change: Partial<Wishes>) {
    const chosen = (Object.keys(change) as (keyof Wishes)[]).filter(name => {
      const { value, isUnclear } = this.#choices[name]
      return value !== change[name] || isUnclear
    })
    try {
      const saved = await Promise.all(chosen.map(name => this.#choices[name].choose(change[name]!)))
      if (saved.includes(true)) toast(t('roleSettingNew.toast.setting_success'))
    } catch (cause) {
      if (!this.#isSameUser()) return
      const failed = t('chat.toast.setting_failed')
      toastError(this.#options.givesReasons ? cause : new Error(failed, { cause }), failed)
    }
  }
}
