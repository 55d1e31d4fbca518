import { makeAutoObservable } from 'mobx'
import { BaseConfig } from '../../config/BaseConfig'
import { MarketConfig } from '../../config/MarketConfig'
import { settings } from '../../config/settings'
import { isGreaterVersion } from '../../core/isGreaterVersion'
import { getLanguageLabel } from '../../i18n/SourceTextI18n'
import type { LanguageKey } from '../../i18n/texts'
import { UserCenter } from '../../services/account/UserCenter'
import { ChatLog } from '../../services/saved/ChatLog'
import { maskEmail } from '../../services/signIn/emailAddress'
import { switchLanguage } from '../../services/switchLanguage'
import { toastError } from '../../services/Toast'
import { CommonUtil } from '../../services/values/CommonUtil'
import { Account } from '../account/Account'
import { timezoneLabel } from './timezone/timezones'

/** First host version that can open the page of permissions. */
const PERMISSIONS_SINCE = '1.7.0'

export class SystemSettingVM {
  readonly #isGlobal = MarketConfig.isGlobal
  readonly versionStr = `V${BaseConfig.appVersion}(${BaseConfig.nativeVersion})`
  readonly account = new Account()
  timezoneLabel = timezoneLabel(UserCenter.getTimezone())
  isChoosingLanguage = false

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** The account from the build's settings for which this page shows nothing but the version. */
  get isObserver() {
    return settings.versionObserver !== '' && UserCenter.userId() === settings.versionObserver
  }

  get hasPermissions() {
    return !!BaseConfig.nativeVersion && isGreaterVersion(PERMISSIONS_SINCE, BaseConfig.nativeVersion, true)
  }

  /** The current language in its own name. Undefined where the market offers no choice. */
  get language() {
    const { supportsLanguageSwitch, supportedLanguages } = MarketConfig
    const hasChoice = this.#isGlobal && supportsLanguageSwitch && supportedLanguages.length > 0
    return hasChoice ? getLanguageLabel(UserCenter.getLanguageKey()) : undefined
  }

  /** The account's e-mail address or phone number, partly masked. */
  get contact() {
    const { email, mobile } = this.account.userInfo
    return this.#isGlobal ? maskEmail(email ? String(email) : '') : CommonUtil.secretMobile(mobile)
  }

  reappeared() {
    this.timezoneLabel = timezoneLabel(UserCenter.getTimezone())
  }

  showLanguages(isOpen: boolean) {
    this.isChoosingLanguage = isOpen
  }

  async chooseLanguage(language: LanguageKey): Promise<void> {
    this.showLanguages(false)
    await switchLanguage(language)
  }

  /** Returns true once the system's dialog for saving today's log is open. */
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
