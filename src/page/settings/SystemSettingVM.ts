import { makeAutoObservable, runInAction } from 'mobx'
import { EventTracker } from '../../analytics/EventTracker'
import { LoadingManager } from '../../components/LoadingManager'
import { BaseConfig } from '../../config/BaseConfig'
import { MarketConfig } from '../../config/MarketConfig'
import { background } from '../../core/background'
import { isGreaterVersion } from '../../core/isGreaterVersion'
import { getLanguageLabel } from '../../i18n/SourceTextI18n'
import type { LanguageKey } from '../../i18n/texts'
import { ApiClient } from '../../services/ApiClient'
import { ChatLog } from '../../services/ChatLog'
import { CommonUtil } from '../../services/CommonUtil'
import type { UserInfo } from '../../services/LocalCacheStore'
import { LoginCoordinator } from '../../services/LoginCoordinator'
import { maskEmail } from '../../services/signIn/emailAddress'
import { switchLanguage } from '../../services/switchLanguage'
import { toastError } from '../../services/Toast'
import { UserCenter } from '../../services/UserCenter'
import { timezoneLabel } from './timezone/timezones'

/** Older host apps can't show their permissions. */
const PERMISSIONS_SINCE = '1.7.0'

/** What the settings say of the account and the app, and signing out. */
export class SystemSettingVM {
  readonly #isGlobal = MarketConfig.isGlobal
  readonly versionStr = `V${BaseConfig.appVersion}(${BaseConfig.nativeVersion})`
  dataInfo: UserInfo = {}
  /** Requests on their way. */
  userInfoRequestCount = 0
  isLoggingOut = false
  timezoneLabel = ''
  isChoosingLanguage = false

  constructor() {
    makeAutoObservable(this, { versionStr: false }, { autoBind: true })
  }

  get logoutDisabled() {
    return this.userInfoRequestCount > 0 || this.isLoggingOut
  }

  get hasPermissions() {
    return !!BaseConfig.nativeVersion && isGreaterVersion(PERMISSIONS_SINCE, BaseConfig.nativeVersion, true)
  }

  /** The app's language by its own name; nothing where there is no choice. */
  get language() {
    const { supportsLanguageSwitch, supportedLanguages } = MarketConfig
    const hasChoice = this.#isGlobal && supportsLanguageSwitch && supportedLanguages.length > 0
    return hasChoice ? getLanguageLabel(UserCenter.getLanguageKey()) : undefined
  }

  /** How the user signs in, as far as it may be shown. */
  get contact() {
    const { email, mobile } = this.dataInfo
    return this.#isGlobal ? maskEmail(email ? String(email) : '') : CommonUtil.secretMobile(mobile)
  }

  /** The screen is in view, for the first time or again: others may have changed what it tells. */
  appeared() {
    this.timezoneLabel = timezoneLabel(UserCenter.getTimezone())
    background(this.fetchUserInfo(), 'load the account')
  }

  async fetchUserInfo(): Promise<void> {
    this.userInfoRequestCount++
    const user = await ApiClient.commonPost<UserInfo>('/api/user/getUserInfo', { params_encrypt: true })
    runInAction(() => {
      this.userInfoRequestCount--
      if (user) this.dataInfo = user
    })
  }

  showLanguages(isOpen: boolean) {
    this.isChoosingLanguage = isOpen
  }

  async chooseLanguage(language: LanguageKey): Promise<void> {
    this.showLanguages(false)
    await switchLanguage(language)
  }

  async logout(): Promise<void> {
    if (this.logoutDisabled) return
    this.isLoggingOut = true
    const overlay = new LoadingManager()
    overlay.show(true)
    const answer = await ApiClient.commonPost<{ success?: boolean }>('/api/user/logout')
    overlay.hide()
    runInAction(() => {
      this.isLoggingOut = false
    })
    if (!answer?.success) return
    EventTracker.clickEvent({ ad: 'log_out' })
    UserCenter.logout()
    LoginCoordinator.popToChatPageAfterLogout()
  }

  /** Resolves with whether the phone offers to save the day's log. */
  async exportLogs(): Promise<boolean> {
    try {
      await ChatLog.exportTodayLog()
      return true
    } catch (error) {
      toastError(error)
      return false
    }
  }
}
