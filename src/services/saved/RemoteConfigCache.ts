import { isRecord } from '../../core/isRecord'
import { MINUTE } from '../../core/time'
import { retryOnReconnect } from '../onReconnect'
import { ApiClient } from '../requests/ApiClient'

/** Values by key; the reader has to know their types. */
type RemoteConfig = Record<string, unknown>

interface ConfigOptions {
  /** Accepts a response without any values instead of rejecting. */
  allowEmpty?: boolean
  /** Without a network, waits for it instead of rejecting. */
  waitForNetwork?: boolean
  /** Ignores cached values. */
  forceRefresh?: boolean
  ttlMs?: number
}

/** Long enough to spare requests when several screens open in a row, short enough for changes to arrive soon. */
const TIME_TO_LIVE = 5 * MINUTE

/** Caches the server's configuration values for some minutes. */
export class RemoteConfigs {
  readonly #api: Pick<typeof ApiClient, 'query'>
  #values = new Map<string, { value: unknown; expireAt: number }>()
  /** Requests in flight, by the keys that they ask for. */
  #running = new Map<string, Promise<RemoteConfig>>()

  constructor(api: Pick<typeof ApiClient, 'query'>) {
    this.#api = api
  }

  /**
   * Resolves with the values of the requested keys that exist, and any others that the server sent. Rejects if there
   * are none, unless `allowEmpty`.
   */
  async requestConfigs<Config extends RemoteConfig = RemoteConfig>(
    keys: string[],
    {
      allowEmpty = false,
      waitForNetwork = false,
      forceRefresh = false,
      ttlMs = TIME_TO_LIVE,
    }: ConfigOptions = {},
  ): Promise<Partial<Config>> {
    const known = forceRefresh || ttlMs <= 0 ? {} : this.#known(keys)
    const missing = keys.filter(key => !Object.hasOwn(known, key))
    if (keys.length && !missing.length) return known as Partial<Config>
    // If some keys are cached, the server may have no values for the rest.
    const mayBeEmpty = allowEmpty || missing.length < keys.length
    const ask = () =>
      forceRefresh ? this.#fetch(missing, mayBeEmpty, ttlMs) : this.#share(missing, mayBeEmpty, ttlMs)
    const fetched = await (waitForNetwork ? retryOnReconnect(ask) : ask())
    return { ...known, ...fetched } as Partial<Config>
  }

  /** Caches values that arrived with another response. */
  primeCache(values: RemoteConfig, ttlMs = TIME_TO_LIVE) {
    if (!isRecord(values) || ttlMs <= 0) return
    const expireAt = Date.now() + ttlMs
    for (const [key, value] of Object.entries(values)) this.#values.set(key, { value, expireAt })
  }

  /** Returns cached values without a request; undefined if there are none. */
  getCachedConfigs(keys: string[]): RemoteConfig | undefined {
    const known = this.#known(keys)
    return Object.keys(known).length ? known : undefined
  }

  #known(keys: string[]): RemoteConfig {
    const now = Date.now()
    return Object.fromEntries(
      keys.flatMap(key => {
        const held = this.#values.get(key)
        return held && held.expireAt > now ? [[key, held.value]] : []
      }),
    )
  }

  /** Simultaneous requests for the same keys share a response. */
  #share(keys: string[], allowEmpty: boolean, ttlMs: number): Promise<RemoteConfig> {
    const name = `${allowEmpty}:${[...keys].sort()}`
    const running = this.#running.get(name)
    if (running) return running
    const request = this.#fetch(keys, allowEmpty, ttlMs).finally(() => this.#running.delete(name))
    this.#running.set(name, request)
    return request
  }

  async #fetch(keyList: string[], allowEmpty: boolean, ttlMs: number): Promise<RemoteConfig> {
    const { data } = await this.#api.query('/api/user/apollo/config/getList', { keyList })
    if (!isRecord(data) || !(allowEmpty || Object.keys(data).length))
      // No message, so that a toast shows the caller's.
      throw new Error('', { cause: 'no such configuration' })
    this.primeCache(data, ttlMs)
    return data
  }
}

export const RemoteConfigCache = new RemoteConfigs(ApiClient)
