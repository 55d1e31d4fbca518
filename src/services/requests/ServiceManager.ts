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

/** A region that can't be read is one that nobody chose: the app starts all the same. */
const stored = (key: StoredKey) => storage.getItem(key).catch(() => null) as Promise<Service | null>

/** Knows the service region and the environment, and turns them into addresses. */
export class ServiceRegion {
  readonly #isGlobal: boolean
  readonly #isDebug: boolean
  #region: Service | '' = ''
  #environment: Environment
  #environmentRead?: Promise<void>
  #lastApiHost = ''
  /** What waits for the region; nothing once it is settled. */
  #waiting?: (() => void)[] = []

  constructor({ isGlobal = MarketConfig.isGlobal, isDebug = AppConfig.IS_DEBUG } = {}) {
    this.#isGlobal = isGlobal
    this.#isDebug = isDebug
    this.#environment = isDebug ? 'dev' : 'prod'
  }

  /** Settles the region from what the phone has stored; whoever waited for it runs then. */
  async init(): Promise<void> {
    await Promise.all([this.whenEnvReady(), this.getServiceSafely()])
    this.#release()
  }

  async getServiceSafely(): Promise<Service> {
    const found =
      this.#region || (await stored(STORAGE_KEY)) || (await stored(STORAGE_TEMP_KEY)) || Services.China
    // Somebody may have chosen one meanwhile.
    this.#region ||= found
    return this.#region
  }

  /** Runs at once when the region is known. */
  afterServiceSet = (run: () => void): void => {
    if (this.#waiting) this.#waiting.push(run)
    else run()
  }

  /** The caller restarts the app shortly afterwards. */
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

  /** Debug builds first read which servers the developer chose. */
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

  /** The chat socket's address; its client adds the query. */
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

  /** "+86"; nothing for a region without one. */
  getMobileCode = (): string | undefined => (this.#region ? DIALLING_PREFIXES[this.#region] : undefined)
  getMobileCodeSafely = async (): Promise<string | undefined> =>
    DIALLING_PREFIXES[await this.getServiceSafely()]

  /** Abroad one row of servers serves every region; at home a region without servers of its own has China's. */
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
