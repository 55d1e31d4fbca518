import { EventTracker } from '../../analytics/EventTracker'
import { TraceEventBridge } from '../../analytics/TraceEventBridge'
import { AppConfig } from '../../config/AppConfig'
import { BaseConfig } from '../../config/BaseConfig'
import { BuildFlags } from '../../config/BuildFlags'
import { Services } from '../../config/Constants'
import { MarketConfig } from '../../config/MarketConfig'
import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { matchLanguageTag } from '../../i18n/KeyedI18n'
import { changeLanguageNative, setupLanguage } from '../../i18n/SourceTextI18n'
import { LanguageKey } from '../../i18n/texts'
import { ApmReporter } from '../../native/host/crashReporter'
import { trace } from '../../native/host/trace'
import { locale } from '../../native/locale'
import { systemVersionName } from '../../native/platform'
import { LanguageSync, type LanguageSyncHost } from '../LanguageSync'
import { ApiClient, type HeaderInfoProvider } from '../requests/ApiClient'
import { ServiceManager } from '../requests/ServiceManager'
import { recallServerTime } from '../requests/serverNow'
import { LocalCacheStore, type UserInfo } from '../saved/LocalCacheStore'
import { forgetPerson } from './forgetPerson'
import { LoginFlags } from './LoginFlags'
import { WaitingWords } from './WaitingWords'

/** What the session stands on; tests build their own. */
interface SessionWorld {
  api: Pick<typeof ApiClient, 'doPostRequest' | 'setHeaderInfoProvider'>
  region: Pick<typeof ServiceManager, 'getApiHost' | 'getService'>
  supportedLanguages: readonly string[]
  /** The phone's languages, the best first. */
  systemLanguages(): readonly string[]
}

/**
 * The app's one session: who is signed in, in which language and time zone. It says nothing to the server about a
 * login or a logout; the screens do that first.
 */
export class UserSession implements LanguageSyncHost {
  readonly #world: SessionWorld
  readonly #languageSync = new LanguageSync(this)
  #token = ''
  #user: UserInfo = {}
  /** Whose session the server ended, as long as nobody has signed in since. */
  #expired = ''
  /** When that was, or when this run of the app began. */
  #expiredAt = 0
  #language: LanguageKey = LanguageKey.enUS
  /** The one that people chose, if any. */
  #timezone = ''
  /** The phone's own. Empty until somebody asks: a system may take long to tell. */
  #timezoneHere = ''
  #sesChannel = 'toy_app'
  #wifiList: readonly unknown[] = []

  constructor(world: SessionWorld) {
    this.#world = world
    world.api.setHeaderInfoProvider(this.#headerInfo())
  }

  /**
   * Restores the last session; the app's root waits for it. Storage that fails or is damaged gives a guest with the
   * phone's language. The service region has to be known.
   */
  async setup(): Promise<void> {
    trace.setServer(this.#analyticsUrl())
    await Promise.all([
      this.#restoreLanguage(),
      this.#restoreTimezone(),
      this.#restoreUser(),
      recallServerTime(),
    ])
    await this.waitingWords.restore()
    appEvents.on('APP_STATE_CHANGE', state => state === 'active' && this.#lookWhereWeAre())
    background(this.#languageSync.run(false), 'send the language')
  }

  userId = (): string => String(this.#user.userId ?? '')
  /** Empty for a guest. */
  authToken = (): string => this.#token
  userInfo = (): UserInfo => this.#user
  /** The user's id, also after the server has ended their session; empty for a guest. */
  writerId = (): string => this.userId() || this.#expired
  isLogin = (): boolean => this.#token !== ''
  isNotLogin = (): boolean => this.#token === ''
  /** For screens on which people write. */
  readonly waitingWords = new WaitingWords({
    isLogin: this.isLogin,
    id: this.writerId,
  })

  /** Takes over a login; every way of signing in comes here through `LoginCoordinator`. */
  didLogin(user: UserInfo, token: string): void {
    const before = this.writerId()
    const until = this.#expired ? this.#expiredAt : Date.now()
    this.#expired = ''
    if (before && before !== String(user.userId)) {
      LoginFlags.clear()
      this.#forget(before, until)
    }
    this.#user = user
    this.#token = token
    appEvents.emit('USER_INFO_UPDATED')
    EventTracker.customEvent({ userId_action: 'didLogin' })
    this.#store()
    background(this.#languageSync.run(true), 'send the language')
    ApmReporter.setUserID(this.userId())
  }

  /** Ends the session on this phone. Language and time zone stay. */
  logout({ isExpired = false } = {}): void {
    const userId = this.writerId()
    // Before `logout_success`: it closes the screens, and what is written there would be gone.
    if (isExpired) this.waitingWords.take()
    this.#token = ''
    this.#user = {}
    // Nothing of somebody whose session has ended is forgotten until another person signs in (`didLogin`), be it after a
    // restart.
    this.#expired = isExpired ? userId : ''
    this.#expiredAt = Date.now()
    EventTracker.customEvent({ userId_action: 'reset' })
    LoginFlags.clear()
    const left = isExpired ? { token: '', user: { userId } } : undefined
    background(LocalCacheStore.cacheUserInfo(left), 'forget the user')
    appEvents.emit('logout_success')
    // After `logout_success`: whoever hears of it may store something once more, which has to go, too.
    if (!isExpired) this.#forget(userId)
  }

  #forget(userId: string, until = Date.now()) {
    this.waitingWords.clear()
    appEvents.emit('person_left')
    background(forgetPerson(userId, until), 'forget who was here')
  }

  /** Newer facts about the same user. */
  updateUserInfo(user: UserInfo): void {
    this.#user = { ...user, userId: this.#user.userId }
    this.#store()
    appEvents.emit('USER_INFO_UPDATED')
  }

  getLanguageKey = (): LanguageKey => this.#language

  /**
   * The user's choice. Texts change with the restart that the caller does next; the server is told after it.
   * Resolves with whether it could be stored.
   */
  async changeAppLanguage(language: LanguageKey): Promise<boolean> {
    const isStored = await this.#cacheLanguage(language, this.languageAccount())
    if (isStored) this.#language = language
    return isStored
  }

  /** For the next start only, as a change of region brings it. */
  cacheLanguage = (language: LanguageKey): Promise<boolean> => this.#cacheLanguage(language)

  getTimezone = (): string => {
    if (this.#timezone) return this.#timezone
    this.#timezoneHere ||= locale.timeZone()
    return this.#timezoneHere
  }

  /** Counts at once; resolves with whether it could be stored. */
  setTimezone(timezone: string): Promise<boolean> {
    const isNew = timezone !== this.getTimezone()
    this.#timezone = timezone
    const written = LocalCacheStore.cacheTimezone(timezone)
    if (isNew) appEvents.emit('TIMEZONE_CHANGED', { timezone })
    return written
  }

  /** Phones keep an app for days, and people fly. */
  #lookWhereWeAre() {
    if (this.#timezone || !this.#timezoneHere) return
    const timezone = locale.timeZone()
    if (timezone === this.#timezoneHere) return
    this.#timezoneHere = timezone
    appEvents.emit('TIMEZONE_CHANGED', { timezone })
  }

  /** Where the user came from, as a link told it; analytics reads it. */
  getSesChannel = (): string => this.#sesChannel
  updateSesChannel(channel: string) {
    this.#sesChannel = channel
  }

  /** The networks that were last in reach, for the next network screen. */
  getWifiList = (): readonly unknown[] => this.#wifiList
  setWifiList(networks: readonly unknown[]) {
    this.#wifiList = networks
  }

  languageAccount(): string {
    return this.isLogin() && this.userId() ? `${this.#world.region.getApiHost()}:${this.userId()}` : ''
  }

  sendLanguage = (appLanguage: string) =>
    this.#world.api.doPostRequest('/api/user/updateAppLanguage', { appLanguage })

  #headerInfo = (): HeaderInfoProvider => ({
    getAuthToken: this.authToken,
    getVersion: () => BaseConfig.appVersion,
    getDeviceId: TraceEventBridge.getBiDeviceId,
    getChannelFrom: () => 'toy_app',
    getOSVersion: () => systemVersionName,
    // The app asks nobody where they are.
    getLongitude: () => '',
    getLatitude: () => '',
    getLanguage: this.getLanguageKey,
    getTimeZone: this.getTimezone,
    getAppId: () => 'toy',
    getCountry: this.#world.region.getService,
  })

  #store() {
    background(LocalCacheStore.cacheUserInfo({ token: this.#token, user: this.#user }), 'store the user')
  }

  async #restoreUser() {
    const stored = await LocalCacheStore.loadUserInfo()
    // Who signed in meanwhile is newer than what was stored.
    if (this.isNotLogin() && stored) {
      if (stored.token) {
        this.#token = stored.token
        this.#user = stored.user
      } else {
        this.#expired = String(stored.user.userId ?? '')
        this.#expiredAt = Date.now()
      }
    }
    appEvents.emit('USER_INFO_UPDATED')
    EventTracker.customEvent({ userId_action: 'loadUserInfo' })
  }

  async #restoreLanguage() {
    const stored = await LocalCacheStore.loadLanguage()
    this.#language = stored ? this.#supported(stored) : this.#systemLanguage()
    await setupLanguage(this.#language)
  }

  async #restoreTimezone() {
    this.#timezone = (await LocalCacheStore.loadTimezone()) || ''
  }

  async #cacheLanguage(language: LanguageKey, account?: string) {
    const isStored = await LocalCacheStore.cacheLanguage(language, account)
    if (isStored) changeLanguageNative(language)
    return isStored
  }

  /** The language itself if this market has it, else the best that it has. */
  #supported(language?: string): LanguageKey {
    const { supportedLanguages } = this.#world
    const [first = LanguageKey.enUS] = supportedLanguages
    const best = [language, LanguageKey.enUS].find(key => key && supportedLanguages.includes(key))
    return (best ?? first) as LanguageKey
  }

  #systemLanguage(): LanguageKey {
    const spoken = this.#world.systemLanguages().map(matchLanguageTag)
    return spoken.find(key => key && this.#world.supportedLanguages.includes(key)) ?? this.#supported()
  }

  #analyticsUrl() {
    const isTestAbroad = BuildFlags.IS_TEST_PACKAGE && MarketConfig.isGlobal
    const isAmerica = isTestAbroad || this.#world.region.getService() === Services.America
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
