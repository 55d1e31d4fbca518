import { makeAutoObservable, observableRef, runInAction, when } from 'mobx'
import { appEvents } from '../../core/AppEvents'
import { LatestTask } from '../../core/LatestTask'
import { Scope } from '../../core/Scope'
import { keepLoaded } from '../keepLoaded'
import { MAX_REPLICATION_LAG, mayBeStale, USUAL_REPLICATION_LAG } from '../RecentWrite'
import { errorText, toastError, toastUnlessLoaded } from '../Toast'
import { reuseSignedUrls } from '../values/signedUrls'

interface ServerRecordOptions {
  /** While there is no value, the screen shows `reason`, and no toast appears. */
  isReasonShown?: boolean
  /** No toast appears at all. */
  isQuiet?: boolean
  /** As for `keepLoaded`. */
  isOnce?: boolean
  /** The message for a failure without one. */
  fallback?: string
}

/**
 * A single value loaded from the server, with loading and error state; `PagedList` is the same for lists. Only the
 * newest request counts. After a failure a toast is shown, and the old value stays.
 */
export class ServerRecord<Value> {
  readonly #ask: (signal: AbortSignal) => Promise<Value>
  readonly #options: ServerRecordOptions
  readonly #request = new LatestTask()
  readonly #repeat = new Scope()
  /** The newest request has succeeded. */
  #isNew = false
  /** Somebody has pressed something that needs the value. */
  #isAwaited = false
  /** The screen has asked again by itself. */
  #isRenewal = false
  /** Number of open screens that show the value. */
  #screens = 0
  #stopReloading = () => {}
  value?: Value = undefined
  isLoading = false
  /** A reload was pulled by the user. */
  isRefreshing = false
  /** The last request failed, and there is no older value. */
  isFailed = false
  /** The user has been told that `value` couldn't be loaded again. */
  isOutdated = false
  /** The error message, if `isReasonShown`. */
  reason = ''

  /** @param ask throws on failure */
  constructor(ask: (signal: AbortSignal) => Promise<Value>, options: ServerRecordOptions = {}) {
    this.#ask = ask
    this.#options = options
    makeAutoObservable(this, { value: observableRef }, { autoBind: true })
  }

  /** True while there is neither a value nor an error, so also during a retry. */
  get isPending() {
    return this.value === undefined && !this.isFailed
  }

  /**
   * Loads or reloads the value. Resolves with true if a new value was set. A reload is repeated twice if this phone
   * has just changed something: the first answer may be stale.
   */
  async load(): Promise<boolean> {
    this.#repeat.clear()
    const isReload = this.value !== undefined
    const askedAt = Date.now()
    const isLoaded = await this.#load()
    if (isReload && isLoaded && mayBeStale(askedAt))
      for (const lag of [USUAL_REPLICATION_LAG, MAX_REPLICATION_LAG]) this.#repeat.after(lag, this.revalidate)
    return isLoaded
  }

  async #load(): Promise<boolean> {
    this.#isNew = false
    this.#isRenewal = false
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

  /** Like `load`, for a reload that nobody has asked for: its failure is only told if there is no older value. */
  revalidate(): Promise<boolean> {
    const loaded = this.#load()
    this.#isRenewal = true
    return loaded
  }

  /**
   * Resolves with the value when a press needs it: waits for a request in flight, and repeats a failed one. Undefined
   * after another failure, which the user has been told.
   */
  async ensureLoaded(): Promise<Value | undefined> {
    if (!this.isLoading && !this.#isNew) void this.load()
    this.#isAwaited = this.isLoading
    await when(() => !this.isLoading)
    return this.#isNew ? this.value : undefined
  }

  refresh(): Promise<boolean> {
    appEvents.emit('REFRESHED')
    this.isRefreshing = true
    this.#isAwaited = true
    return this.load()
  }

  /**
   * Keeps the value loaded for as long as a screen is open. Several screens may share it: each loads it when it opens,
   * and a return to the app reloads it once for all.
   */
  start() {
    const { isOnce } = this.#options
    this.#screens++
    this.#stopReloading()
    this.#stopReloading = keepLoaded(this.revalidate, {
      isOnce,
      isMissing: () => !this.#isNew && !this.isLoading,
    })
    return () => {
      if (--this.#screens) return
      this.#stopReloading()
      this.end()
    }
  }

  /** Cancels the request when the screen closes. */
  end() {
    this.#repeat.clear()
    this.#request.cancel()
    this.#isNew = false
    this.#isAwaited = false
    this.isLoading = false
  }

  #take = (value: Value) => {
    this.value = reuseSignedUrls(value, this.value)
    this.#isNew = true
    this.#isAwaited = false
    this.isLoading = false
    this.isRefreshing = false
    this.isOutdated = false
  }

  #fail(error: unknown) {
    this.isLoading = false
    this.isRefreshing = false
    this.isFailed = this.value === undefined
    const isUntold = this.#isRenewal && !this.isFailed && !this.#isAwaited
    const onError = this.#isAwaited ? toastError : toastUnlessLoaded(isUntold)
    this.isOutdated ||= !isUntold
    this.#isAwaited = false
    const { isReasonShown, isQuiet, fallback } = this.#options
    if (this.isFailed && isReasonShown) this.reason = errorText(error, fallback)
    else if (!isQuiet) onError(error, fallback)
  }
}
