import { MarketConfig } from '../../../config/MarketConfig'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { GLOBAL_COLD_START_TIMEOUT_MS, WS_RECONNECT_DELAY_MS } from '../ChatConstants'
import type { ChatVM } from '../ChatVM'

const log = createLog('ColdStart')

/** Supervises the time from the start of the app to the first scene, and restarts the start-up when it hangs. */
export class ColdStart {
  readonly #chat
  /** The current attempt with its time-out and its requests. Only the global market has one. */
  #attempt?: { stopTimeout(): void; requests: AbortController }
  readonly #life = new Scope()
  #stopRetry?: () => void

  /** True once the home has shown a scene, or knows that there is none. */
  isCompleted = false
  /** `isCompleted` was true at least once: a later wait for a first scene is a role switch, not a cold start. */
  wasEverCompleted = false

  constructor(chat: Pick<ChatVM, 'connection' | 'scene'>) {
    this.#chat = chat
  }

  /** Aborts when the current attempt times out. */
  get signal(): AbortSignal | undefined {
    return this.#attempt?.requests.signal
  }

  begin() {
    this.#cancelRetry()
    if (!MarketConfig.isGlobal || this.isCompleted || this.#attempt) return
    const stopTimeout = this.#life.after(GLOBAL_COLD_START_TIMEOUT_MS, this.#startAgain)
    this.#attempt = { stopTimeout, requests: new AbortController() }
  }

  #startAgain = () => {
    // A first scene that is downloaded needs no restart.
    if (this.isCompleted || this.#chat.scene.first.roleInitializationProgress >= 1) return
    log.warn('no scene in time: starting again')
    this.#attempt?.requests.abort()
    this.#attempt = undefined
    this.begin()
    this.#chat.connection.resumeStart()
  }

  /** Retries after a failure, if `isWanted` returns true now and still does after the delay. */
  retrySoon(isWanted: () => boolean) {
    if (!isWanted()) return
    this.#cancelRetry()
    this.#stopRetry = this.#life.after(WS_RECONNECT_DELAY_MS, () => {
      this.#stopRetry = undefined
      if (isWanted()) this.#chat.connection.resumeStart()
    })
  }

  /** Keeps the running requests: the connection still needs them. */
  finish() {
    this.isCompleted = true
    this.wasEverCompleted = true
    this.#attempt?.stopTimeout()
    this.#attempt = undefined
  }

  /** The first scene of another role is awaited. */
  reopen() {
    this.isCompleted = false
  }

  end() {
    this.#attempt?.requests.abort()
    this.#life.end()
  }

  #cancelRetry() {
    this.#stopRetry?.()
    this.#stopRetry = undefined
  }
}
