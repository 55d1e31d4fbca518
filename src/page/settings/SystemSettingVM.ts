import { makeAutoObservable } from 'mobx'
import { BaseConfig } from '../../config/BaseConfig'
import { MarketConfig } from '../../config/MarketConfig'
import { settings } from '../../config/settings'
import { background } from '../../core/background'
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

/** Older host apps can't show their permissions. */
const PERMISSIONS_SINCE = '1.7.0'

/** What the settings say of the account and the app. */
export class SystemSettingVM {
  readonly #isGlobal = MarketConfig.isGlobal
  readonly versionStr = `V${BaseConfig.appVersion}(${BaseConfig.nativeVersion})`
  readonly account = new Account()
  timezoneLabel = ''
  isChoosingLanguage = false

  constructor() {
    makeAutoObservable(this, { versionStr: false, account: false }, { autoBind: true })
  }

  /** One account sees the version alone. */
  get isObserver() {
    return settings.versionObserver !== '' && UserCenter.userId() === settings.versionObserver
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
    const { email, mobile } = this.account.userInfo
    return this.#isGlobal ? maskEmail(email ? String(email) : '') : CommonUtil.secretMobile(mobile)
  }

  /** The screen is in view, for the first time or again: others may have changed what it tells. */
  appeared() {
    this.timezoneLabel = timezoneLabel(UserCenter.getTimezone())
    background(this.account.fetchUserInfo(), 'load the account')
  }

  showLanguages(isOpen: boolean) {
    this.isChoosingLanguage = isOpen
  }

  async chooseLanguage(language: LanguageKey): Promise<void> {
    this.showLanguages(false)
    await switchLanguage(language)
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
