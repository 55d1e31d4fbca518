import { AppState } from 'react-native'
import { appEvents } from '../core/AppEvents'
import { createLog } from '../core/log'
import { Scope } from '../core/Scope'

const log = createLog('Watch')

interface WatchOptions {
  /** Milliseconds between an answer and the next question; it may grow with the questions that were asked. */
  every: number | ((asked: number) => number)
}

/** True once it's done, whether well or not: nobody asks again. */
type Ask = (signal: AbortSignal) => Promise<boolean>

/**
 * Asks again and again about things that take their time: drawings, films, orders. Each thing has one chain of questions,
 * however often somebody starts it; nothing is asked while the app is in the background, and at once when it returns. A
 * failed question counts as "not yet".
 */
export class Watch {
  readonly #every: (asked: number) => number
  readonly #chains = new Map<string | number, Scope>()

  constructor({ every }: WatchOptions) {
    this.#every = typeof every === 'number' ? () => every : every
  }

  isWatching = (thing: string | number): boolean => this.#chains.has(thing)

  /** The first question comes after the first pause: whoever starts a watch has just heard how things are. */
  until(thing: string | number, ask: Ask): void {
    if (this.#chains.has(thing)) return
    const life = new Scope()
    const controller = new AbortController()
    life.own(() => controller.abort())
    this.#chains.set(thing, life)
    let asked = 0
    const next = () => {
      const isBack = appEvents.on('APP_STATE_CHANGE', state => state === 'active' && go())
      const isDue = life.after(this.#every(asked), () => AppState.currentState !== 'background' && go())
      const stopWaiting = life.own(() => {
        isBack()
        isDue()
      })
      const go = () => {
        stopWaiting()
        void question()
      }
    }
    const question = async () => {
      asked++
      const isDone = await ask(controller.signal).catch(error => {
        log.info('no answer yet', { error })
        return false
      })
      if (life.isEnded) return
      if (isDone) this.stop(thing)
      else next()
    }
    next()
  }

  stop(thing: string | number): void {
    this.#chains.get(thing)?.end()
    this.#chains.delete(thing)
  }

  end = (): void => {
    for (const thing of [...this.#chains.keys()]) this.stop(thing)
  }
}
