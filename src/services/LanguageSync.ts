import { AsyncLock } from '../core/AsyncLock'
import { LocalCacheStore } from './saved/LocalCacheStore'

/** What `LanguageSync` needs from the session. */
export interface LanguageSyncHost {
  authToken(): string
  getLanguageKey(): string
  /** API host and user id; empty for guests. */
  languageAccount(): string
  sendLanguage(language: string): Promise<unknown>
}

/**
 * Sends the app's language to the server, which writes messages and notifications in it. A failed request stays marked
 * on the phone and is repeated at the next start.
 */
export class LanguageSync {
  readonly #host: LanguageSyncHost
  readonly #lock = new AsyncLock()

  constructor(host: LanguageSyncHost) {
    this.#host = host
  }

  /**
   * Sends the language after each login; otherwise only if an earlier request failed. Calls run one after the other.
   */
  async run(isAfterLogin: boolean): Promise<void> {
    const before = this.#state()
    const [, account, language] = before
    if (!account || !language) return
    const isSame = () => this.#state().every((part, index) => part === before[index])
    await this.#lock.synchronized(async () => {
      if (!isSame()) return
      if (isAfterLogin) await LocalCacheStore.savePendingAppLanguage(account, language)
      else if ((await LocalCacheStore.loadPendingAppLanguage(account)) !== language) return
      if (!isSame()) return
      await this.#host.sendLanguage(language)
      if (isSame()) await LocalCacheStore.clearPendingAppLanguage(account)
    })
  }

  #state = () => [this.#host.authToken(), this.#host.languageAccount(), this.#host.getLanguageKey()] as const
}
