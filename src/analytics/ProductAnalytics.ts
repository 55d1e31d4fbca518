import { AppState } from 'react-native'
import { AppConfig } from '../config/AppConfig'
import { BaseConfig } from '../config/BaseConfig'
import { BuildFlags } from '../config/BuildFlags'
import { MarketConfig } from '../config/MarketConfig'
import { appEvents } from '../core/AppEvents'
import { createLog } from '../core/log'
import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'
import type { StoredKey } from '../native/files/storedKeys'
import { hostBuild } from '../native/host/hostBuild'
import { uuid } from '../native/host/uuid'
import { OS } from '../native/platform'
import { buildTestAnalyticsEvent, type FunnelEventName, type FunnelFields } from './AnalyticsEvent'
import { CollectionPolicy } from './CollectionPolicy'
import { EventQueue } from './EventQueue'

const log = createLog('ProductAnalytics')

const TIMEOUT = 5 * SECOND
const NEXT_BATCH_AFTER = 30 * SECOND
const LARGEST_BATCH = 50

/** Objects from layers above analytics: `main.ts` passes in `ApiClient`, `ServiceManager` and `UserCenter`. */
interface AnalyticsDeps {
  api: {
    query<Data>(
      url: string,
      params: Record<string, unknown>,
      options: { headers: Record<string, string>; suppressLoginOnUnauthorized: boolean; timeout: number },
    ): Promise<{ data?: Data }>
  }
  region: {
    whenEnvReady(): Promise<void>
    getServiceSafely(): Promise<unknown>
    getEnv(): string
    getApiHost(): string
  }
  session: { isLogin(): boolean; userId(): string; authToken(): string }
}

/** The server and the storage keys for one kind of build. */
export interface AnalyticsEdition {
  isActive: boolean
  environment: 'prod' | 'test'
  path: string
  keys: { anonymousId: StoredKey; queue: StoredKey; policy?: StoredKey }
  /** Name of the server's setting that allows collecting. Without it collecting is always allowed. */
  switch?: string
}

const { market, isGlobal } = MarketConfig

const released: AnalyticsEdition = {
  // The host has to name its market: a default isn't enough.
  isActive: !AppConfig.IS_DEBUG && ['china', 'global'].includes(String(hostBuild.market.market)),
  environment: 'prod',
  path: '/api/user/analytics/',
  keys: {
    anonymousId: `@sorvik/production-analytics/${market}/v1/anonymous-id`,
    queue: `@sorvik/production-analytics/${market}/v1/queue`,
    policy: `@sorvik/production-analytics/${market}/v1/policy`,
  },
  switch: isGlobal ? 'sorvikAnalyticsCollectionEnabled' : 'tolviAnalyticsCollectionEnabled',
}

const forTesters: AnalyticsEdition = {
  isActive: isGlobal,
  environment: 'test',
  path: '/api/user/testAnalytics/',
  keys: {
    anonymousId: '@sorvik/test-analytics/anonymous-id/v1',
    queue: '@sorvik/test-analytics/queue/v1',
  },
}

/**
 * Counts the steps from opening the app to a purchase. Events from a fixed list wait on the phone until the product's
 * own server has accepted them. Callers neither wait nor get errors.
 */
export class FunnelAnalytics {
  readonly #edition: AnalyticsEdition
  readonly #queue: EventQueue
  readonly #policy?: CollectionPolicy
  readonly #scope = new Scope()
  #deps?: AnalyticsDeps
  #sessionId = ''
  #lastOwner = ''
  #isSending = false
  #isRetryDue = false

  constructor(edition: AnalyticsEdition) {
    this.#edition = edition
    this.#queue = new EventQueue(edition.keys)
    const { policy } = edition.keys
    if (policy) this.#policy = new CollectionPolicy(policy, this.#askServer)
  }

  /** Called once per process, after language and user were loaded. */
  start(deps: AnalyticsDeps) {
    if (!this.#edition.isActive || this.#deps) return
    this.#deps = deps
    this.track('app_open', { entryPoint: 'launch' })
    // A notification may have started the app in the background.
    let isActive = AppState.currentState === 'active'
    this.#scope.own(
      appEvents.on('APP_STATE_CHANGE', state => {
        const isBack = state === 'active' && !isActive
        isActive = state === 'active'
        if (!isBack) return
        this.#policy?.askSoon()
        this.track('app_open', { entryPoint: 'launch' })
      }),
    )
  }

  track(eventName: FunnelEventName, fields: FunnelFields = {}) {
    this.#track(eventName, fields).catch(error => log.warn('an event was lost', { eventName, error }))
  }

  async #track(eventName: FunnelEventName, fields: FunnelFields) {
    const owner = this.#owner()
    if (!owner) return
    // A guest who signs in continues the session. Any other change of user begins a new one.
    if (!this.#sessionId || (this.#lastOwner && this.#lastOwner !== owner.id)) this.#sessionId = uuid()
    this.#lastOwner = owner.id
    const origin = { eventId: uuid(), now: Date.now(), platform: OS, appVersion: BaseConfig.appVersion }
    const event = buildTestAnalyticsEvent(eventName, fields, origin)
    if (!event) return
    const entry = { owner: owner.id, sessionId: this.#sessionId, event }
    if (!(await this.#isCollecting())) return
    await this.#queue.change(entries => [...entries, entry])
    await this.#send()
  }

  /** Returns undefined while a signed-in user's id or token is missing. */
  #owner(): { id: string; token: string } | undefined {
    const session = this.#deps?.session
    if (!session) return
    if (!session.isLogin()) return { id: '', token: '' }
    const owner = { id: session.userId(), token: session.authToken() }
    return owner.id && owner.token ? owner : undefined
  }

  async #isCollecting(): Promise<boolean> {
    const region = this.#deps!.region
    await Promise.all([region.whenEnvReady(), region.getServiceSafely()])
    // Only a real server counts, not the sandbox.
    if (region.getEnv() !== this.#edition.environment || !/^https:\/\/[^/]+$/.test(region.getApiHost()))
      return false
    return this.#policy?.check() ?? true
  }

  #askServer = async (): Promise<boolean> => {
    const name = this.#edition.switch!
    const data = await this.#post(
      '/api/user/apollo/config/getList',
      { keyList: [name] },
      this.#owner()?.token,
    )
    const isAllowed = [true, 1, 'true', '1'].includes(data?.[name] as never)
    if (!isAllowed) await this.#queue.change(() => [])
    return isAllowed
  }

  /** Sends a batch with events of one user and session. The next batch follows half a minute later. */
  async #send(): Promise<void> {
    if (this.#isSending) return
    this.#isSending = true
    let isMoreWaiting = true
    try {
      isMoreWaiting = await this.#sendBatch()
    } catch (error) {
      log.warn('a batch was not taken', { error })
    }
    this.#isSending = false
    if (!isMoreWaiting || this.#isRetryDue) return
    this.#isRetryDue = true
    this.#scope.after(NEXT_BATCH_AFTER, () => {
      this.#isRetryDue = false
      void this.#send()
    })
  }

  /** Resolves with true if there are more events to send. */
  async #sendBatch(): Promise<boolean> {
    if (!(await this.#isCollecting())) return this.#queue.entries.length > 0
    await this.#queue.load()
    const owner = this.#owner()
    const isSendable = (entry: { owner: string }) => !entry.owner || entry.owner === this.#owner()?.id
    const head = this.#queue.entries.find(isSendable)
    if (!owner || !head) return false
    const events = this.#queue.entries
      .filter(entry => entry.owner === head.owner && entry.sessionId === head.sessionId)
      .slice(0, LARGEST_BATCH)
      .map(({ event }) => event)
    const { anonymousId } = this.#queue
    const reply = await this.#post(
      this.#edition.path + (head.owner ? 'authenticated' : 'anonymous'),
      { anonymousId, sessionId: head.sessionId, events },
      // The test server gets the token even with a guest's events.
      head.owner || this.#edition.environment === 'test' ? owner.token : '',
    )
    if (reply?.accepted !== events.length) throw new Error('the server took only a part')
    const sent = new Set(events.map(({ eventId }) => eventId))
    await this.#queue.change(entries => entries.filter(({ event }) => !sent.has(event.eventId)))
    return this.#queue.entries.some(isSendable)
  }

  async #post(url: string, params: Record<string, unknown>, token = '') {
    // Events change nothing that a screen shows.
    const { data } = await this.#deps!.api.query<Record<string, unknown>>(url, params, {
      headers: { 'badge-auth-token': token, 'app-market': market },
      // Analytics must never open the login.
      suppressLoginOnUnauthorized: true,
      timeout: TIMEOUT,
    })
    return data
  }
}

export const ProductAnalytics = new FunnelAnalytics(BuildFlags.IS_TEST_PACKAGE ? forTesters : released)
