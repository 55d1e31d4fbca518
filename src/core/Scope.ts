import { createLog } from './log'

const log = createLog('Scope')

/** Anything that can be ended: a function, or a subscription as the toolkit hands it out. */
type Endable = (() => void) | { remove(): void }

/**
 * Owns whatever must end together (disposables): timers, listeners, sockets. Ends its members in reverse order, so a
 * listener goes before the thing it listens to. What arrives after the end is released at once, which makes
 * `scope.own(…)` after an `await` right even if the user has left meanwhile.
 */
export class Scope {
  #members = new Set<() => void>()
  #ended = false

  get isEnded() {
    return this.#ended
  }

  /** Takes over something that must end; returns a function that ends this one thing early. */
  own = (endable: Endable): (() => void) => {
    const release = typeof endable === 'function' ? endable : () => endable.remove()
    const end = () => {
      if (this.#members.delete(end)) release()
    }
    this.#members.add(end)
    if (this.#ended) end()
    return end
  }

  /** Runs once after a time, unless the scope ends first. */
  after = (milliseconds: number, run: () => void): (() => void) => {
    if (this.#ended) return () => {}
    const timer = setTimeout(() => {
      forget()
      run()
    }, milliseconds)
    const forget = this.own(() => clearTimeout(timer))
    return forget
  }

  /** Runs again and again until the scope ends. */
  every = (milliseconds: number, run: () => void): (() => void) => {
    if (this.#ended) return () => {}
    const timer = setInterval(run, milliseconds)
    return this.own(() => clearInterval(timer))
  }

  /** Resolves after a time; never, if the scope ends first. */
  pause = (milliseconds: number): Promise<void> =>
    new Promise(resolve => void this.after(milliseconds, resolve))

  end = (): void => {
    this.#ended = true
    this.clear()
  }

  /** Ends all current members; new ones can still be added. */
  clear = (): void => {
    for (const end of [...this.#members].reverse()) {
      // A member that throws must not keep the others from ending.
      try {
        end()
      } catch (error) {
        // Native modules may refuse, too.
        log.error('a member failed to end', { error })
      }
    }
  }
}
