import { makeAutoObservable, observableRef, runInAction, when } from 'mobx'
import { Latest } from '../../core/Latest'
import { errorWords, toastError } from '../Toast'

interface ServerRecordOptions {
  /** As long as nothing is there, the screen itself says why, and no toast does. */
  isReasonShown?: boolean
  /** Words for a failure without a message, in place of the usual ones. */
  fallback?: string
}

/**
 * One record of the server: what a `PagedList` is for many. Of several questions the newest counts. A failure is told
 * once, and what was there stays.
 */
export class ServerRecord<Value> {
  readonly #ask: (signal: AbortSignal) => Promise<Value>
  readonly #options: ServerRecordOptions
  readonly #request = new Latest()
  /** The newest question has its answer. */
  #isNew = false
  value?: Value = undefined
  /** A question is on its way. */
  isLoading = false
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
    this.#isNew = false
    this.isLoading = true
    this.isFailed = false
    this.reason = ''
    try {
      return await this.#request.run(this.#ask, this.#take)
    } catch (error) {
      runInAction(() => this.#fail(error))
      return false
    }
  }

  /**
   * For whoever has to know before they go on. Waits for the answer that is on its way, and asks again after a failure.
   * Nothing when nobody says; people have been told then.
   */
  async known(): Promise<Value | undefined> {
    if (!this.isLoading && !this.#isNew) void this.load()
    await when(() => !this.isLoading)
    return this.#isNew ? this.value : undefined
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
    this.isLoading = false
  }

  #take = (value: Value) => {
    this.value = value
    this.#isNew = true
    this.isLoading = false
    this.isRefreshing = false
  }

  #fail(error: unknown) {
    this.isLoading = false
    this.isRefreshing = false
    this.isFailed = this.value === undefined
    const { isReasonShown, fallback } = this.#options
    if (this.isFailed && isReasonShown) this.reason = errorWords(error, fallback)
    else toastError(error, fallback)
  }
}
