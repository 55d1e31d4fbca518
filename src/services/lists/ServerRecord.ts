import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Latest } from '../../core/Latest'
import { errorWords, toastError } from '../Toast'

interface ServerRecordOptions {
  /** As long as nothing is there, the screen itself says why, and no toast does. */
  isReasonShown?: boolean
}

/**
 * One record of the server: what a `PagedList` is for many. Of several questions the newest counts. A failure is told
 * once, and what was there stays.
 */
export class ServerRecord<Value> {
  readonly #ask: (signal: AbortSignal) => Promise<Value>
  readonly #options: ServerRecordOptions
  readonly #request = new Latest()
  value?: Value = undefined
  /** Pulled by a hand. */
  isRefreshing = false
  /** It couldn't be had, and nothing else is there. */
  isFailed = false
  /** Why, for a screen that says so. */
  reason = ''

  /** `ask` throws when the server refuses. */
  constructor(ask: (signal: AbortSignal) => Promise<Value>, options: ServerRecordOptions = {}) {
    this.#ask = ask
    this.#options = options
    makeAutoObservable(this, { value: observableRef }, { autoBind: true })
  }

  /** Nothing is there yet, and no question has failed. */
  get isUnknown() {
    return this.value === undefined && !this.isFailed
  }

  /** Asks, or asks again. Resolves with whether the record is new. */
  async load(): Promise<boolean> {
    this.isFailed = false
    this.reason = ''
    try {
      return await this.#request.run(this.#ask, this.#take)
    } catch (error) {
      runInAction(() => this.#fail(error))
      return false
    }
  }

  refresh(): Promise<boolean> {
    this.isRefreshing = true
    return this.load()
  }

  /** For a screen that asks as soon as it opens. */
  start() {
    void this.load()
    return this.end
  }

  /** The screen has gone. */
  end() {
    this.#request.cancel()
  }

  #take = (value: Value) => {
    this.value = value
    this.isRefreshing = false
  }

  #fail(error: unknown) {
    this.isRefreshing = false
    this.isFailed = this.value === undefined
    if (this.isFailed && this.#options.isReasonShown) this.reason = errorWords(error)
    else toastError(error)
  }
}
