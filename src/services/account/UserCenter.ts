import { action, observable, runInAction } from 'mobx'
import { EventTracker } from '../../analytics/EventTracker'
import { TraceEventBridge } from '../../analytics/TraceEventBridge'
import { AppConfig } from '../../config/AppConfig'
import { BaseConfig } from '../../config/BaseConfig'
import { BuildFlags } from '../../config/BuildFlags'
import { Services } from '../../config/Constants'
import { MarketConfig } from '../../config/MarketConfig'
import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { createLog, shortId } from '../../core/log'
import { matchLanguageTag, t } from '../../i18n/KeyedI18n'
import { changeLanguageNative, loadOverrides, setupLanguage } from '../../i18n/SourceTextI18n'
import { LanguageKey } from '../../i18n/texts'
import { ApmReporter } from '../../native/host/crashReporter'
import { trace } from '../../native/host/trace'
import { locale } from '../../native/locale'
import { systemVersionName } from '../../native/platform'
import { LanguageSync, type LanguageSyncHost } from '../LanguageSync'
import { ApiClient, type HeaderInfoProvider } from '../requests/ApiClient'
import { ServiceManager } from '../requests/ServiceManager'
import { recallServerTime } from '../requests/serverNow'
import { LocalCacheStore, type StoredUser, type UserInfo } from '../saved/LocalCacheStore'
import { clearUserData } from './clearUserData'
import { DraftStore } from './DraftStore'
import { LoginFlags } from './LoginFlags'

const log = createLog('UserCenter')

/** Without a token nobody is signed in. An id without one is that of a user whose session the server has ended. */
const GUEST: StoredUser = { token: '', user: {} }

interface SessionDeps {
  api: Pick<typeof ApiClient, 'mutate' | 'setHeaderInfoProvider'>
  region: Pick<typeof ServiceManager, 'getApiHost' | 'getService'>
  supportedLanguages: readonly string[]
  /** In order of preference. */
  systemLanguages(): readonly string[]
}

/**
 * The app's single session: signed-in user, language and time zone. Sends no login or logout requests: the screens do
 * that before they call it.
 */
export class UserSession implements LanguageSyncHost {
  readonly #deps: SessionDeps
  readonly #languageSync = new LanguageSync(this)
  /** In the form in which the phone stores it. Observable, so that everything about the user can be derived from it. */
  readonly #session = observable.box<StoredUser>(GUEST, { deep: false })
  /** When the last session ended, or when the app started. */
  #endedAt = Date.now()
  #language: LanguageKey = LanguageKey.enUS
  /** The user's choice; empty without one. */
  #timezone = ''
  /** The phone's time zone. Read at first use, because some systems are slow to report it. */
  #systemTimezone = ''
  #sesChannel = 'toy_app'
  #wifiList: readonly unknown[] = []
  /** The phone's storage was full: it still has the session before. */
  #isUnstored = false

  constructor(deps: SessionDeps) {
    this.#deps = deps
    deps.api.setHeaderInfoProvider(this.#headerInfo())
  }

  /**
   * Restores the session from storage; the app's root waits for it. Falls back to a guest and the phone's language if
   * storage fails or is damaged. Requires the service region to be known.
   */
  async setup(): Promise<void> {
    trace.setServer(this.#analyticsUrl())
    await Promise.all([
      this.#restoreLanguage(),
      loadOverrides(),
      this.#restoreTimezone(),
      this.#restoreUser(),
      recallServerTime(),
    ])
    await this.drafts.restore()
    appEvents.on('APP_STATE_CHANGE', state => {
      if (state !== 'active') return
      this.#detectTimezone()
      this.#storeAgain()
    })
    background(this.#languageSync.run(false), 'send the language')
  }

  /** Empty for guests. */
  authToken = (): string => this.#session.get().token
  userInfo = (): UserInfo => this.#session.get().user
  isLogin = (): boolean => this.authToken() !== ''
  isNotLogin = (): boolean => !this.isLogin()
  userId = (): string => (this.isLogin() ? this.dataOwnerId() : '')
  /** The user's id, kept after the server has ended the session. Empty for guests. */
  dataOwnerId = (): string => String(this.userInfo().userId ?? '')

  /** Returns a function that tells whether the user is the same as now, also after signing in again. */
  sameUserCheck(): () => boolean {
    const userId = this.userId()
    return () => this.userId() === userId
  }

  /** Drafts of open forms, which outlive a session that the server ends. */
  readonly drafts = new DraftStore({
    isLogin: this.isLogin,
    id: this.dataOwnerId,
  })

  /** Starts a session. Call `LoginCoordinator.onLoginSuccess` instead, which also informs the app. */
  didLogin(user: UserInfo, token: string): void {
    const before = this.dataOwnerId()
    const until = this.isLogin() ? Date.now() : this.#endedAt
    if (before && before !== String(user.userId)) {
      LoginFlags.clear()
      this.#forget(before, until)
    }
    log.info('signed in', { user: shortId(user.userId) })
    this.#take({ token, user })
    EventTracker.customEvent({ userId_action: 'didLogin' })
    background(this.#languageSync.run(true), 'send the language')
    ApmReporter.setUserID(this.userId())
  }

  /**
   * Ends the session on this phone; language and time zone stay. What observes the session sees it ended only once all
   * listeners have dropped what was the user's.
   */
  logout = action(({ isExpired = false } = {}): void => {
    const userId = this.dataOwnerId()
    log.info('signed out', { isExpired })
    // Must run before `logout_success`, which closes the screens and their forms.
    if (isExpired) this.drafts.captureOpenForms()
    // Data of an expired session stays until another user signs in (see `didLogin`), even after a restart.
    this.#session.set(isExpired ? { token: '', user: { userId } } : GUEST)
    this.#endedAt = Date.now()
    EventTracker.customEvent({ userId_action: 'reset' })
    ApmReporter.setUserID(this.userId())
    LoginFlags.clear()
    this.#store()
    appEvents.emit('logout_success')
    // Must run after `logout_success`, because its listeners may still store data.
    if (!isExpired) this.#forget(userId)
  })

  #forget(userId: string, until = Date.now()) {
    this.drafts.clear()
    appEvents.emit('clear_user_data')
    // Deleted files may have made the room that the storage needs.
    background(clearUserData(userId, until).then(this.#storeAgain), 'forget who was here')
  }

  /** Replaces the user's record, but never the id. */
  updateUserInfo(user: UserInfo): void {
    this.#take({ token: this.authToken(), user: { ...user, userId: this.userInfo().userId } })
  }

  #take(session: StoredUser) {
    runInAction(() => this.#session.set(session))
    this.#store()
    appEvents.emit('USER_INFO_UPDATED')
  }

  #store() {
    const session = this.#session.get()
    const stored = LocalCacheStore.cacheUserInfo(session === GUEST ? undefined : session).then(isStored => {
      this.#isUnstored = !isStored
    })
    background(stored, 'store the session')
  }

  #storeAgain = () => {
    if (this.#isUnstored) this.#store()
  }

  getLanguageKey = (): LanguageKey => this.#language

  /**
   * Stores the user's choice; rejects with a message for them if that fails. The caller then restarts the app, which
   * loads the new texts and tells the server.
   */
  async changeAppLanguage(language: LanguageKey): Promise<void> {
    await this.cacheLanguage(language, this.languageAccount())
    this.#language = language
  }

  /**
   * Stores a language for the next start. Without an account the server isn't told: for a change of region. Rejects like
   * `changeAppLanguage`.
   */
  async cacheLanguage(language: LanguageKey, account?: string): Promise<void> {
    try {
      await LocalCacheStore.cacheLanguage(language, account)
    } catch (cause) {
      throw new Error(t('chat.toast.setting_failed'), { cause })
    }
    changeLanguageNative(language)
  }

  getTimezone = (): string => {
    if (this.#timezone) return this.#timezone
    this.#systemTimezone ||= locale.timeZone()
    return this.#systemTimezone
  }

  /** Takes effect at once. Resolves with whether the choice could be stored. */
  setTimezone(timezone: string): Promise<boolean> {
    const isNew = timezone !== this.getTimezone()
    this.#timezone = timezone
    const written = LocalCacheStore.cacheTimezone(timezone)
    if (isNew) appEvents.emit('TIMEZONE_CHANGED', { timezone })
    return written
  }

  /** Detects a change of the phone's time zone, such as after a flight, while the app kept running. */
  #detectTimezone() {
    if (this.#timezone || !this.#systemTimezone) return
    const timezone = locale.timeZone()
    if (timezone === this.#systemTimezone) return
    this.#systemTimezone = timezone
    appEvents.emit('TIMEZONE_CHANGED', { timezone })
  }

  /** The marketing channel named by the link that opened the app, for analytics. */
  getSesChannel = (): string => this.#sesChannel
  updateSesChannel(channel: string) {
    this.#sesChannel = channel
  }

  /** Result of the last Wi-Fi scan, shown first by the next network screen. */
  getWifiList = (): readonly unknown[] => this.#wifiList
  setWifiList(networks: readonly unknown[]) {
    this.#wifiList = networks
  }

  languageAccount(): string {
    return this.isLogin() && this.userId() ? `${this.#deps.region.getApiHost()}:${this.userId()}` : ''
  }

  sendLanguage = (appLanguage: string) =>
    this.#deps.api.mutate('/api/user/updateAppLanguage', { appLanguage })

  #headerInfo = (): HeaderInfoProvider => ({
    getAuthToken: this.authToken,
    getVersion: () => BaseConfig.appVersion,
    getDeviceId: TraceEventBridge.getBiDeviceId,
    getChannelFrom: () => 'toy_app',
    getOSVersion: () => systemVersionName,
    // The headers are required, but the app doesn't request the location for them.
    getLongitude: () => '',
    getLatitude: () => '',
    getLanguage: this.getLanguageKey,
    getTimeZone: this.getTimezone,
    getAppId: () => 'toy',
    getCountry: this.#deps.region.getService,
  })

  async #restoreUser() {
    const stored = await LocalCacheStore.loadUserInfo()
    // A login during the start takes precedence over the stored session.
    if (this.isNotLogin() && stored) runInAction(() => this.#session.set(stored))
    log.info(this.isLogin() ? 'still signed in' : 'nobody is signed in', { user: shortId(this.userId()) })
    appEvents.emit('USER_INFO_UPDATED')
    EventTracker.customEvent({ userId_action: 'loadUserInfo' })
  }

  async #restoreLanguage() {
    const stored = await LocalCacheStore.loadLanguage()
    this.#language = stored ? this.#supported(stored) : this.#systemLanguage()
    setupLanguage(this.#language)
  }

  async #restoreTimezone() {
    this.#timezone = (await LocalCacheStore.loadTimezone()) || ''
  }

  /** Returns the language if the market supports it, else English or the market's first language. */
  #supported(language?: string): LanguageKey {
    const { supportedLanguages } = this.#deps
    const [first = LanguageKey.enUS] = supportedLanguages
    const best = [language, LanguageKey.enUS].find(key => key && supportedLanguages.includes(key))
    return (best ?? first) as LanguageKey
  }

  #systemLanguage(): LanguageKey {
    const spoken = this.#deps.systemLanguages().map(matchLanguageTag)
    return spoken.find(key => key && this.#deps.supportedLanguages.includes(key)) ?? this.#supported()
  }

  #analyticsUrl() {
    const isTestAbroad = BuildFlags.IS_TEST_PACKAGE && MarketConfig.isGlobal
    const isAmerica = isTestAbroad || this.#deps.region.getService() === Services.America
    return AppConfig.SENSORS_URLS[isAmerica ? 'America' : 'China'][AppConfig.IS_DEBUG ? 'dev' : 'prod']
  }
}

export const UserCenter = new UserSession({
  api: ApiClient,
  region: ServiceManager,
  supportedLanguages: MarketConfig.supportedLanguages,
  systemLanguages: () =>
    MarketConfig.systemLocales.length ? MarketConfig.systemLocales : locale.preferredLanguages(),
})
