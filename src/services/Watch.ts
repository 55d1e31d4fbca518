import { runInAction } from 'mobx'
import { AppState } from 'react-native'
import { appEvents } from '../core/AppEvents'
import { createLog } from '../core/log'
import { Scope } from '../core/Scope'
import { isRefusal, Refusal } from './requests/ApiResponse'

const log = createLog('Watch')

interface WatchOptions {
  /** Milliseconds between an answer and the next question; it may grow with the questions that were asked. */
  every: number | ((asked: number) => number)
  /** The servers have refused many questions and answered none: there is no such thing, and nobody asks any more. */
  onUnknown?(): void
}

/** After so many there is no such thing. A few say little: servers don't know an order yet that is only seconds old. */
const MANY_REFUSALS = 10

/**
 * True once it's done, whether well or not: nobody asks again. Whoever hands the signal to the request hears no answer
 * that came too late.
 */
type Ask = (signal: AbortSignal) => Promise<boolean>

/**
 * Asks again and again about things that take their time, such as drawings, films and orders (polling). A question that
 * was refused or lost, be it the first, counts as "not yet". Nothing is asked while the app is out of sight, and at once
 * when it returns. All ends with the session.
 */
export class Watch {
  readonly #every: (asked: number) => number
  readonly #onUnknown?: () => void
  readonly #chains = new Map<string | number, () => void>()
  #isOver = false

  constructor({ every, onUnknown }: WatchOptions) {
    this.#onUnknown = onUnknown
    this.#every = typeof every === 'number' ? () => every : every
  }

  /**
   * Asks now, in the place of whoever asked about the same thing, and goes on until it's done. Resolves with the first
   * answer, or with false when the watch ended before. Rejects when the first question failed, so that it can be told.
   */
  follow(thing: string | number, ask: Ask): Promise<boolean> {
    this.stop(thing)
    if (this.#isOver) return Promise.resolve(false)
    return new Promise((resolve, reject) => {
      const turn = new Scope()
      this.#chains.set(thing, () => {
        turn.end()
        resolve(false)
      })
      let asked = 0
      let isKnown = false
      let refused = 0
      const question = async () => {
        turn.clear()
        turn.own(appEvents.on('logout_success', () => this.stop(thing)))
        turn.own(appEvents.on('APP_STATE_CHANGE', state => state === 'active' && void question()))
        const { currentState } = AppState
        // iPhones call an app inactive under the notification centre and between apps.
        if (currentState === 'background' || currentState === 'inactive') return
        const controller = new AbortController()
        turn.own(() => controller.abort())
        const { signal } = controller
        asked++
        let isDone = false
        try {
          isDone = await ask(signal)
          isKnown = true
          if (!signal.aborted) resolve(isDone)
        } catch (error) {
          if (signal.aborted) return
          log.info('no answer yet', { error })
          reject(error)
          isDone = isRefusal(error, 401)
          if (error instanceof Refusal) refused++
          if (this.#onUnknown && !isKnown && refused >= MANY_REFUSALS) {
            isDone = true
            runInAction(this.#onUnknown)
          }
        }
        if (signal.aborted) return
        if (isDone) this.stop(thing)
        else turn.after(this.#every(asked), () => void question())
      }
      void question()
    })
  }

  /** It may be followed again later. */
  stop(thing: string | number): void {
    this.#chains.get(thing)?.()
    this.#chains.delete(thing)
  }

  /** The screen has gone: from here on nobody asks. */
  end = (): void => {
    this.#isOver = true
    for (const thing of [...this.#chains.keys()]) this.stop(thing)
  }
}
