import { runInAction } from 'mobx'
import { AppState } from 'react-native'
import { appEvents } from '../core/AppEvents'
import { createLog } from '../core/log'
import { Scope } from '../core/Scope'
import { onReconnect } from './onReconnect'
import { MAX_REPLICATION_LAG, mayBeStale, noteChange, USUAL_REPLICATION_LAG } from './RecentWrite'
import { isRefusal, Refusal } from './requests/ApiResponse'

const log = createLog('Poller')

interface WatchOptions {
  /**
   * Milliseconds between an answer and the next request. A function gets the number of requests so far, for a backoff.
   */
  every: number | ((asked: number) => number)
  /**
   * Called when the server has only refused requests, `MANY_REFUSALS` times: the object doesn't exist. Polling ends.
   */
  onNotFound?(refusal: unknown): void
}

/** Not fewer: servers refuse requests for an order that is only seconds old. */
const MANY_REFUSALS = 10

/**
 * Sends one request. Resolves with true once the work has ended, successfully or not, which ends the polling. Pass the
 * signal to the request, so that late answers are dropped.
 */
type Ask = (signal: AbortSignal) => Promise<boolean>

/**
 * Polls the server for work that takes time, such as pictures, videos and orders. A failed request counts as "not ready
 * yet", and is repeated at once when the phone is back online. Polling pauses while the app is inactive, resumes at once
 * when it is active again, and ends with the session.
 */
export class Poller {
  readonly #every: (asked: number) => number
  readonly #onUnknown?: (refusal: unknown) => void
  readonly #chains = new Map<string | number, () => void>()
  #isOver = false

  constructor({ every, onNotFound }: WatchOptions) {
    this.#onUnknown = onNotFound
    this.#every = typeof every === 'number' ? () => every : every
  }

  /**
   * Polls until `ask` resolves with true; replaces an earlier poll with the same key. Resolves with the first answer,
   * or with false if polling was stopped before. Rejects if the first request failed, so that the caller can show the
   * error.
   *
   * @param isOrdered the work may just have been ordered. Servers that are behind don't know of it yet: "done" counts only
   *   after three seconds
   */
  poll(thing: string | number, ask: Ask, isOrdered = false): Promise<boolean> {
    this.stop(thing)
    if (this.#isOver) return Promise.resolve(false)
    return new Promise((resolve, reject) => {
      const turn = new Scope()
      const stopListening = onReconnect(() => hasFailed && void question())
      this.#chains.set(thing, () => {
        stopListening()
        turn.end()
        resolve(false)
      })
      let asked = 0
      let hasFailed = false
      /** The last answer; undefined before the first. */
      let wasDone: boolean | undefined
      const countsFrom = isOrdered && mayBeStale() ? Date.now() + MAX_REPLICATION_LAG : 0
      let refused = 0
      const question = async () => {
        turn.clear()
        turn.own(appEvents.on('logout_success', () => this.stop(thing)))
        turn.own(appEvents.on('APP_STATE_CHANGE', state => state === 'active' && void question()))
        const { currentState } = AppState
        // iOS reports "inactive" under the notification centre and in the app switcher.
        if (currentState === 'background' || currentState === 'inactive') return
        const controller = new AbortController()
        turn.own(() => controller.abort())
        const { signal } = controller
        asked++
        let isDone = false
        try {
          isDone = await ask(signal)
          if (isDone && wasDone === false) noteChange()
          wasDone = isDone
          hasFailed = false
          if (!signal.aborted) resolve(isDone)
        } catch (error) {
          if (signal.aborted) return
          log.info('no answer yet', { error })
          reject(error)
          hasFailed = true
          isDone = isRefusal(error, 401)
          if (error instanceof Refusal) refused++
          if (this.#onUnknown && wasDone === undefined && refused >= MANY_REFUSALS) {
            isDone = true
            runInAction(() => this.#onUnknown?.(error))
          }
        }
        if (signal.aborted) return
        if (isDone && (hasFailed || Date.now() >= countsFrom)) this.stop(thing)
        else
          turn.after(
            isDone && asked === 1 ? USUAL_REPLICATION_LAG : this.#every(asked),
            () => void question(),
          )
      }
      void question()
    })
  }

  /** Ends the polling for one key; `poll` can start it again. */
  stop(thing: string | number): void {
    this.#chains.get(thing)?.()
    this.#chains.delete(thing)
  }

  /** Ends all polling for good, when the screen closes. */
  end = (): void => {
    this.#isOver = true
    for (const thing of [...this.#chains.keys()]) this.stop(thing)
  }
}
