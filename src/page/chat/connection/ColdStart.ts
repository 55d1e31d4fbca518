import { MarketConfig } from '../../../config/MarketConfig'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { GLOBAL_COLD_START_TIMEOUT_MS, WS_RECONNECT_DELAY_MS } from '../ChatConstants'

const log = createLog('ColdStart')

interface ColdStartHost {
  /** Starts again where the start-up stands still. */
  resumeStart(): void
  /** The first scene's media are complete: nothing to hurry any more. */
  isAlmostThere(): boolean
}

/** Watches over the time from the start until the first scene, and starts again what hangs. */
export class ColdStart {
  readonly #host: ColdStartHost
  /** The current attempt: its time-out, and the requests that end with it. Only the global market has one. */
  #attempt?: { stopTimeout(): void; requests: AbortController }
  readonly #life = new Scope()
  #stopRetry?: () => void

  /** The home has shown a scene, or knows that there is none. */
  isCompleted = false
  /** It had been so at least once; from then on a start is a switch. */
  wasEverCompleted = false

  constructor(host: ColdStartHost) {
    this.#host = host
  }

  /** Ends the requests of an attempt that took too long. */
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
    if (this.isCompleted || this.#host.isAlmostThere()) return
    log.warn('no scene in time: starting again')
    this.#attempt?.requests.abort()
    this.#attempt = undefined
    this.begin()
    this.#host.resumeStart()
  }

  /** Something failed that may work in a moment. `isWanted` is asked again then; what failed before may be of the past. */
  retrySoon(isWanted: () => boolean) {
    if (!isWanted()) return
    this.#cancelRetry()
    this.#stopRetry = this.#life.after(WS_RECONNECT_DELAY_MS, () => {
      this.#stopRetry = undefined
      if (isWanted()) this.#host.resumeStart()
    })
  }

  /** Requests go on: whatever comes now needs the connection too. */
  finish() {
    this.isCompleted = true
    this.wasEverCompleted = true
    this.#attempt?.stopTimeout()
    this.#attempt = undefined
  }

  /** Another role's first scene is awaited. */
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
