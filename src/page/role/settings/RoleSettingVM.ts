import { makeAutoObservable, runInAction } from 'mobx'
import { LeaveGuard } from '../../../components/dialogs/LeaveGuard'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { queryHotWords } from '../../../services/chat/HotWords'
import { keepLoaded } from '../../../services/keepLoaded'
import { LoadingManager } from '../../../services/LoadingManager'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { toast } from '../../../services/Toast'
import { queryReplySettings, ReplySettings } from './ReplySettings'
import { askToReset } from './resetRole'
import { olderTexts } from './settingTexts'
import { VoiceCorrection } from './VoiceCorrection'

const log = createLog('RoleSettingVM')

/** State of the older settings page. */
export class RoleSettingVM {
  readonly roleId: number | string
  readonly alert = new ScreenAlert('RoleSettingPage')
  readonly texts = olderTexts
  readonly leaveGuard: LeaveGuard
  readonly loading = new LoadingManager()
  readonly reply: ReplySettings
  readonly words: VoiceCorrection
  isPageLoading = true

  constructor(roleId: number | string) {
    this.roleId = roleId
    this.reply = new ReplySettings(this)
    this.words = new VoiceCorrection(this)
    const { draft } = this.words
    this.leaveGuard = new LeaveGuard(this.alert, [this.words.writing(() => !this.isPageLoading)], {
      save: draft.save,
    })
    makeAutoObservable(this, { texts: false }, { autoBind: true })
  }

  start() {
    const scope = new Scope()
    scope.own(this.leaveGuard.start())
    scope.own(keepLoaded(this.load, { isForm: true }))
    return scope.end
  }

  /** After a failure the defaults stay. */
  async load(): Promise<void> {
    try {
      const keys = ['roleSetting', 'voiceCorrectionMaxLength']
      const configs = await RemoteConfigCache.requestConfigs(keys, { allowEmpty: true })
      runInAction(() => {
        this.reply.setConfigs(configs.roleSetting)
        this.words.limit.configure(configs.voiceCorrectionMaxLength)
      })
      const isReplyCurrent = this.reply.since()
      const areWordsCurrent = this.words.draft.since()
      const [{ data }, hotWords] = await Promise.all([
        queryReplySettings(this.roleId),
        queryHotWords(this.roleId),
      ])
      runInAction(() => {
        if (data && isReplyCurrent()) this.reply.load(data)
        if (hotWords && areWordsCurrent()) this.words.applyServerWords(hotWords)
      })
    } catch (error) {
      log.warn('settings not loaded', { error })
    } finally {
      runInAction(() => (this.isPageLoading = false))
    }
  }

  async onRequestCloseWords(): Promise<boolean> {
    const isChanged = this.words.draft.isChanged
    await this.words.onRequestClose()
    if (isChanged && !this.words.draft.isChanged) toast(t('identitySelect.toast.save_success'))
    return true
  }

  onResetPress() {
    askToReset(this)
  }
}
