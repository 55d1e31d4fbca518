import { isRecord } from '../core/isRecord'
import { DAY, MINUTE, SECOND } from '../core/time'
import { storage } from '../native/files/storage'
import { storedJson } from '../native/files/storedJson'
import type { StoredKey } from '../native/files/storedKeys'

/** How long a permission is valid if the server can't be asked again. */
const VALID_FOR = DAY
const REFETCH_DELAY = 5 * MINUTE
const RETRY_DELAY = 30 * SECOND

/** Whether events may be collected: the server's answer, cached for a day. */
export class CollectionPolicy {
  readonly #key: StoredKey
  /** Resolves with the server's answer, and rejects if there is none. */
  readonly #ask: () => Promise<boolean>
  #allowedUntil = 0
  #nextQuestion = 0
  #loaded?: Promise<void>
  #asking?: Promise<boolean>

  constructor(key: StoredKey, ask: () => Promise<boolean>) {
    this.#key = key
    this.#ask = ask
  }

  get isAllowed(): boolean {
    return this.#allowedUntil > Date.now()
  }

  /** Makes the next `check` ask the server again. */
  askSoon() {
    this.#nextQuestion = 0
  }

  /**
   * Asks the server if its answer is too old. Waits for the new answer only if the old one doesn't allow collecting.
   */
  async check(): Promise<boolean> {
    this.#loaded ??= this.#load()
    await this.#loaded
    if (Date.now() < this.#nextQuestion) return this.isAllowed
    this.#asking ??= this.#question().finally(() => {
      this.#asking = undefined
    })
    return this.isAllowed || this.#asking
  }

  async #question(): Promise<boolean> {
    try {
      const isAllowed = await this.#ask()
      this.#allowedUntil = isAllowed ? Date.now() + VALID_FOR : 0
      this.#nextQuestion = Date.now() + REFETCH_DELAY
      await storage.setItem(this.#key, JSON.stringify({ enabled: isAllowed, expiresAt: this.#allowedUntil }))
    } catch {
      this.#nextQuestion = Date.now() + RETRY_DELAY
    }
    return this.isAllowed
  }

  async #load() {
    const stored = await storedJson(this.#key)
    if (isRecord(stored) && stored.enabled === true)
      this.#allowedUntil = Math.min(Number(stored.expiresAt) || 0, Date.now() + VALID_FOR)
  }
}
