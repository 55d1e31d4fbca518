import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { isRefusal } from '../requests/ApiResponse'

/** Milliseconds of debounce: a slider reports many values on its way. */
const QUIET = SECOND / 2
/** Code of a refusal while the server is busy with the role's schedule. Retried after these milliseconds. */
export const SCHEDULE_BUSY = 4501010
const RETRY_AFTER = [2 * SECOND, 4 * SECOND]

interface SaverOptions<Payload> {
  save(payload: Payload): Promise<unknown>
  /** Whether the values still apply: false after a change of user or role. */
  isValid(): boolean
  onSuccess?(payload: Payload): void
  /** A value couldn't be saved, and no newer one is waiting. */
  onFailure?(error: unknown, payload: Payload): void
  onBusy?(isBusy: boolean): void
  /** Nothing is left to save. `changed` is true if at least one value was saved. */
  onSettled?(outcome: { changed: boolean }): void
}

/** All saving from the first change until nothing is left to save. */
interface Burst {
  outcome: Promise<boolean>
  end(isSaved: boolean): void
  changed: boolean
  succeeded: boolean
}

function startBurst(): Burst {
  let end!: Burst['end']
  const outcome = new Promise<boolean>(resolve => {
    end = resolve
  })
  return { outcome, end, changed: false, succeeded: true }
}

/** Saves changes in the background: debounces, keeps only the newest value, and sends one request at a time. */
export class DebouncedSaver<Payload> {
  readonly #options: SaverOptions<Payload>
  readonly #life = new Scope()
  #burst?: Burst
  /** The value to be sent next. */
  #next?: { payload: Payload }
  #isSaving = false
  #retries = 0
  /** Ends the debounce; undefined once it is over. */
  #stopQuiet?: () => void
  #isResting = false

  constructor(options: SaverOptions<Payload>) {
    this.#options = options
  }

  get busy() {
    return this.#burst !== undefined
  }

  /** Resolves with whether this value, or the newer one that replaced it, was saved. */
  enqueue(payload: Payload): Promise<boolean> {
    if (this.#life.isEnded || !this.#options.isValid()) return Promise.resolve(false)
    this.#burst ??= startBurst()
    this.#next = { payload }
    this.#options.onBusy?.(true)
    this.#stopQuiet?.()
    this.#stopQuiet = this.#life.after(QUIET, this.#hurry)
    return this.#burst.outcome
  }

  /** Skips the debounce. Resolves with whether everything is saved. */
  flush(): Promise<boolean> {
    if (this.#life.isEnded) return Promise.resolve(false)
    if (!this.#burst) return Promise.resolve(true)
    const { outcome } = this.#burst
    this.#hurry()
    return outcome
  }

  /** Ends the saver for good; pending promises resolve with false. */
  cancel() {
    this.#life.end()
    this.#next = undefined
    const burst = this.#burst
    this.#burst = undefined
    this.#options.onBusy?.(false)
    burst?.end(false)
  }

  #hurry = () => {
    this.#stopQuiet?.()
    this.#stopQuiet = undefined
    void this.#save()
  }

  async #save() {
    const { save, isValid, onSuccess, onFailure } = this.#options
    if (this.#life.isEnded) return
    if (!isValid()) return this.cancel()
    if (!this.#next || !this.#burst || this.#isSaving || this.#isResting || this.#stopQuiet) return
    const { payload } = this.#next
    this.#next = undefined
    this.#isSaving = true
    const failure = await save(payload).then(
      () => undefined,
      (error: unknown) => ({ error }),
    )
    this.#isSaving = false
    if (this.#life.isEnded) return
    if (!isValid()) return this.cancel()

    if (failure && isRefusal(failure.error, SCHEDULE_BUSY)) {
      const rest = RETRY_AFTER[this.#retries]
      if (rest) return this.#retry(payload, rest)
      this.#next = undefined
    }
    this.#retries = 0
    if (!failure) {
      this.#burst.changed = true
      onSuccess?.(payload)
    } else if (!this.#next) {
      this.#burst.succeeded = false
      onFailure?.(failure.error, payload)
    }
    if (this.#next) void this.#save()
    else this.#settle()
  }

  /** Sends the value again, or the newer one that arrived meanwhile. */
  #retry(payload: Payload, rest: number) {
    this.#next ??= { payload }
    this.#retries++
    this.#isResting = true
    this.#life.after(rest, () => {
      this.#isResting = false
      void this.#save()
    })
  }

  #settle() {
    const { changed, succeeded, end } = this.#burst!
    this.#stopQuiet?.()
    this.#stopQuiet = undefined
    this.#burst = undefined
    this.#options.onBusy?.(false)
    // Changes made in this callback belong to the next burst.
    this.#options.onSettled?.({ changed })
    end(succeeded)
  }
}
