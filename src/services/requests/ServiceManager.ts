import { AppConfig } from '../../config/AppConfig'
import { type Service, Services } from '../../config/Constants'
import { MarketConfig } from '../../config/MarketConfig'
import { createGlobalPrivacyLinks, type PrivacyLinks } from '../../config/PrivacyLinks'
import type { Environment, Region } from '../../config/settings'
import { background } from '../../core/background'
import { createLog } from '../../core/log'
import { storage } from '../../native/files/storage'
import type { StoredKey } from '../../native/files/storedKeys'
import { CustomEnvTool } from './CustomEnvTool'

const log = createLog('ServiceManager')

const STORAGE_KEY = 'app_service_key'
const STORAGE_TEMP_KEY = 'app_service_temp_key'

const ENVIRONMENTS: Record<string, Environment> = { PROD: 'prod', TEST: 'test' }
const DIALLING_PREFIXES: Partial<Record<Service, string>> = { America: '+1', China: '+86' }

/** A failed read counts as no choice, so that the app still starts. */
const stored = (key: StoredKey) => storage.getItem(key).catch(() => null) as Promise<Service | null>

/** Knows the service region and the environment, and returns the servers' addresses for them. */
export class ServiceRegion {
  readonly #isGlobal: boolean
  readonly #isDebug: boolean
  #region: Service | '' = ''
  #environment: Environment
  #environmentRead?: Promise<void>
  #lastApiHost = ''
  /** Callbacks waiting for the region; undefined once it is known. */
  #waiting?: (() => void)[] = []

  constructor({ isGlobal = MarketConfig.isGlobal, isDebug = AppConfig.IS_DEBUG } = {}) {
    this.#isGlobal = isGlobal
    this.#isDebug = isDebug
    this.#environment = isDebug ? 'dev' : 'prod'
  }

  /** Reads region and environment from storage, then runs the waiting callbacks. */
  async init(): Promise<void> {
    await Promise.all([this.whenEnvReady(), this.getServiceSafely()])
    this.#release()
  }

  async getServiceSafely(): Promise<Service> {
    if (this.#region) return this.#region
    const [chosen, temporary] = await Promise.all([stored(STORAGE_KEY), stored(STORAGE_TEMP_KEY)])
    // `setService` may have run during the read.
    this.#region ||= chosen || temporary || Services.China
    return this.#region
  }

  /** Runs the callback once the region is known, at once if it already is. */
  afterServiceSet = (run: () => void): void => {
    if (this.#waiting) this.#waiting.push(run)
    else run()
  }

  /** The caller has to restart the app afterwards. */
  setService(region: Service): void {
    this.#region = region
    background(storage.setItem(STORAGE_KEY, region), 'store the region')
    this.#release()
  }

  /** Empty until the region is known. */
  getService = (): Service | '' => this.#region
  getEnv = (): Environment => this.#environment
  isOnline = (): boolean => this.#environment === 'prod'
  isTest = (): boolean => this.#environment === 'test'

  /** Debug builds first read the environment that the tester chose. */
  whenEnvReady(): Promise<void> {
    this.#environmentRead ??= this.#isDebug ? this.#readEnvironment() : Promise.resolve()
    return this.#environmentRead
  }

  /** Scheme and host of the API; empty until the region is known. */
  getApiHost(): string {
    if (!this.#region) {
      log.error('地区未选择！')
      return ''
    }
    const host = AppConfig.API_HOST[this.#row()][this.#environment]
    if (host !== this.#lastApiHost) log.info(`API Host is ${host}`)
    this.#lastApiHost = host
    return host
  }

  async getApiHostSafely(): Promise<string> {
    await this.whenEnvReady()
    return this.getApiHost()
  }

  /** The address of the chat socket, without the query. */
  getWSHost(): string {
    return AppConfig.WS_HOST[this.#row()][this.#environment]
  }

  getPrivacyConfig(): PrivacyLinks {
    if (this.#isGlobal) return createGlobalPrivacyLinks()
    const links = { ...AppConfig.PRIVACY.China }
    if (!this.isOnline())
      links.ACCOUNT_CANCELLATION_INSTRUCTIONS = links.ACCOUNT_CANCELLATION_INSTRUCTIONS_TEST
    return links
  }

  /** The dialling prefix, such as "+86"; undefined for regions without one. */
  getMobileCode = (): string | undefined => (this.#region ? DIALLING_PREFIXES[this.#region] : undefined)
  getMobileCodeSafely = async (): Promise<string | undefined> =>
    DIALLING_PREFIXES[await this.getServiceSafely()]

  /**
   * The global edition uses one set of servers for all regions. In the Chinese edition regions without servers of their
   * own use China's.
   */
  #row(): Region {
    return this.#isGlobal || this.#region === Services.America ? 'America' : 'China'
  }

  async #readEnvironment() {
    try {
      this.#environment = ENVIRONMENTS[await CustomEnvTool.isDebugProdEnv()] ?? 'dev'
    } catch (error) {
      log.warn('no debug environment could be read', { error })
    }
  }

  #release() {
    const waiting = this.#waiting ?? []
    this.#waiting = undefined
    for (const run of waiting) run()
  }
}

export const ServiceManager = new ServiceRegion()
