import { isRecord } from '../../core/isRecord'
import { MINUTE } from '../../core/time'
import { ApiClient } from '../requests/ApiClient'

/** The server's values by key; who reads one knows its form. */
type RemoteConfig = Record<string, unknown>

interface ConfigOptions {
  /** No value at all is an answer too, not a failure. */
  allowEmpty?: boolean
  /** Asks the server although the phone knows the values. */
  forceRefresh?: boolean
  ttlMs?: number
}

/** Screens that open one after the other don't ask again, and a changed value is there soon. */
const TIME_TO_LIVE = 5 * MINUTE

/** A cache of the values that the server configures the app with. Each lasts some minutes. */
export class RemoteConfigs {
  readonly #api: Pick<typeof ApiClient, 'doPostRequest'>
  #values = new Map<string, { value: unknown; expireAt: number }>()
  /** Requests on their way, by what they ask for. */
  #running = new Map<string, Promise<RemoteConfig>>()

  constructor(api: Pick<typeof ApiClient, 'doPostRequest'>) {
    this.#api = api
  }

  /**
   * Resolves with the values of the keys that the server knows, and with any others that it sent. Rejects when there
   * is none, unless `allowEmpty`.
   */
  async requestConfigs<Config extends RemoteConfig = RemoteConfig>(
    keys: string[],
    { allowEmpty = false, forceRefresh = false, ttlMs = TIME_TO_LIVE }: ConfigOptions = {},
  ): Promise<Partial<Config>> {
    const known = forceRefresh || ttlMs <= 0 ? {} : this.#known(keys)
    const missing = keys.filter(key => !Object.hasOwn(known, key))
    if (keys.length && !missing.length) return known as Partial<Config>
    // With something known already, the server may have nothing for the rest.
    const mayBeEmpty = allowEmpty || missing.length < keys.length
    const fetched = await (forceRefresh
      ? this.#fetch(missing, mayBeEmpty, ttlMs)
      : this.#share(missing, mayBeEmpty, ttlMs))
    return { ...known, ...fetched } as Partial<Config>
  }

  /** Takes values that came another way as if they had just been fetched. */
  primeCache(values: RemoteConfig, ttlMs = TIME_TO_LIVE) {
    if (!isRecord(values) || ttlMs <= 0) return
    const expireAt = Date.now() + ttlMs
    for (const [key, value] of Object.entries(values)) this.#values.set(key, { value, expireAt })
  }

  /** The values that are known without asking; nothing when there is none. */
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

  /** Who asks for the same keys at the same time shares one request. */
  #share(keys: string[], allowEmpty: boolean, ttlMs: number): Promise<RemoteConfig> {
    const name = `${allowEmpty}:${[...keys].sort()}`
    const running = this.#running.get(name)
    if (running) return running
    const request = this.#fetch(keys, allowEmpty, ttlMs).finally(() => this.#running.delete(name))
    this.#running.set(name, request)
    return request
  }

  async #fetch(keyList: string[], allowEmpty: boolean, ttlMs: number): Promise<RemoteConfig> {
    const { data } = await this.#api.doPostRequest('/api/user/apollo/config/getList', { keyList })
    if (!isRecord(data) || !(allowEmpty || Object.keys(data).length))
      // Without words of its own, so that a toast shows the caller's.
      throw new Error('', { cause: 'no such configuration' })
    this.primeCache(data, ttlMs)
    return data
  }
}

export const RemoteConfigCache = new RemoteConfigs(ApiClient)
