import { observable, runInAction } from 'mobx'

/** Thrown by `wait` to leave a run that was superseded or cancelled. Never leaves `LatestTask`. */
class Superseded extends Error {}

/** Returns a promise's value, or throws `Superseded` if a newer run has begun meanwhile. */
export type Wait = <T>(promise: PromiseLike<T> | T) => Promise<T>

/**
 * Ends races between requests: the newest one wins. Late answers and late failures vanish here, instead of in an `if`
 * after every `await` of the callers.
 */
export class LatestTask {
  readonly #current = observable.box<AbortController | undefined>(undefined, { deep: false })

  /** Observable: a store's flag for a request in flight can be a getter of it. */
  get isRunning() {
    return this.#current.get() !== undefined
  }

  /**
   * Resolves with true when `apply` ran, with false when a newer run or `cancel` came first, or when what the run
   * was begun for is gone: `isWanted` is asked after every wait.
   */
  async run<T>(
    work: (signal: AbortSignal, wait: Wait) => Promise<T>,
    apply: (value: T) => void = () => {},
    isWanted: () => boolean = () => true,
  ): Promise<boolean> {
    const controller = new AbortController()
    const { signal } = controller
    this.#replace(controller)
    const isOver = () => signal.aborted || !isWanted()
    const wait: Wait = async promise => {
      const value = await promise
      if (isOver()) throw new Superseded()
      return value
    }
    try {
      const value = await work(signal, wait)
      if (isOver()) return false
      runInAction(() => {
        this.#current.set(undefined)
        apply(value)
      })
      return true
    } catch (error) {
      if (error instanceof Superseded || isOver()) return false
      throw error
    } finally {
      runInAction(() => {
        if (this.#current.get() === controller) this.#current.set(undefined)
      })
    }
  }

  /** Drops the current run: its answer and its failure are ignored. */
  cancel = (): void => this.#replace()

  #replace(next?: AbortController) {
    runInAction(() => {
      this.#current.get()?.abort()
      this.#current.set(next)
    })
  }
}
