import { AsyncLock } from '../core/AsyncLock'
import { LocalCacheStore } from './saved/LocalCacheStore'

/** What the sync asks of the session. */
export interface LanguageSyncHost {
  authToken(): string
  getLanguageKey(): string
  /** One server and one user; empty for a guest. */
  languageAccount(): string
  sendLanguage(language: string): Promise<unknown>
}

/**
 * Tells the server the app's language, so that what it writes by itself is in that language. What could not be told
 * stays marked on the phone and is sent at the next start.
 */
export class LanguageSync {
  readonly #host: LanguageSyncHost
  readonly #lock = new AsyncLock()

  constructor(host: LanguageSyncHost) {
    this.#host = host
  }

  /** After a login the language is sent in any case, else only if it is marked. One runs after the other. */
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
