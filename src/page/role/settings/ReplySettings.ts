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

/** Saves some of the settings. Fails unless the server says yes. */
export async function postReplySettings(roleId: Id, changes: object): Promise<void> {
  const reply = await ApiClient.doPostRequest('/api/user/replySettings', { ...whose(roleId), ...changes })
  // Without words of its own, so that a toast shows the caller's.
  if (reply.code !== 0 || !reply.data) throw new Error('')
}

interface Wishes {
  replyType: number
  bracketTts: number
}

interface ReplySettingsOptions {
  saved?: (wishes: Wishes) => void
  /** A failure is told in the server's words. */
  givesReasons?: boolean
}

/** Whether a role also writes what it does, and reads that aloud. */
export class ReplySettings {
  readonly wishes: SavedChoice<Wishes>
  configs: ReplyConfigs = {}

  readonly #givesReasons: boolean

  constructor(of: OfRole, { saved, givesReasons = false }: ReplySettingsOptions = {}) {
    this.#givesReasons = givesReasons
    this.wishes = new SavedChoice<Wishes>(
      { replyType: ReplyTypes.INCLUDE, bracketTts: BracketTtsTypes.SILENT },
      async wishes => {
        await postReplySettings(of.roleId, { replySetting: wishes.replyType, bracketTts: wishes.bracketTts })
        saved?.(wishes)
      },
    )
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

  load({ replySetting = this.replyType, bracketTts }: ReplySettingsRecord) {
    const isKnown = bracketTts === BracketTtsTypes.SILENT || bracketTts === BracketTtsTypes.SPEAK
    this.wishes.load({ replyType: replySetting, bracketTts: isKnown ? bracketTts : this.bracketTts })
  }

  async choose(change: Partial<Wishes>) {
    const before = this.wishes.value
    const wishes = { ...before, ...change }
    if (wishes.replyType === before.replyType && wishes.bracketTts === before.bracketTts) return
    try {
      if (await this.wishes.choose(wishes)) toast(t('roleSettingNew.toast.setting_success'))
    } catch (error) {
      const failed = t('chat.toast.setting_failed')
      if (this.#givesReasons) toastError(error, failed)
      else toast(failed)
    }
  }
}
