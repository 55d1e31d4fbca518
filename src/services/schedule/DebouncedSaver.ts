import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { isRefusal } from '../requests/ApiResponse'

/** A slider passes many values on its way: the last one counts. */
const QUIET = SECOND / 2
/** The server is busy with the role's schedule: it's worth trying again, so often and after so long. */
export const SCHEDULE_BUSY = 4501010
const RETRY_AFTER = [2 * SECOND, 4 * SECOND]

interface SaverOptions<Payload> {
  save(payload: Payload): Promise<unknown>
  /** Same user, same role: whatever the values were chosen for. */
  isValid(): boolean
  onSuccess?(payload: Payload): void
  /** A value couldn't be saved, and no newer one waits. */
  onFailure?(error: unknown, payload: Payload): void
  onBusy?(isBusy: boolean): void
  /** Nothing is left to save; `changed` when at least one value got through. */
  onSettled?(outcome: { changed: boolean }): void
}

/** From the first change until nothing is left to save. */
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

/**
 * Saves what people change, in the background: waits until they pause (debounce), keeps only the newest value, and
 * sends one request at a time.
 */
export class DebouncedSaver<Payload> {
  readonly #options: SaverOptions<Payload>
  readonly #life = new Scope()
  #burst?: Burst
  /** What waits for its turn. */
  #next?: { payload: Payload }
  #isSaving = false
  #retries = 0
  /** People may still change the value. */
  #stopQuiet?: () => void
  #isResting = false

  constructor(options: SaverOptions<Payload>) {
    this.#options = options
  }

  get busy() {
    return this.#burst !== undefined
  }

  /** Resolves with whether this and all that was changed about that time is saved. */
  enqueue(payload: Payload): Promise<boolean> {
    if (this.#life.isEnded || !this.#options.isValid()) return Promise.resolve(false)
    this.#burst ??= startBurst()
    this.#next = { payload }
    this.#options.onBusy?.(true)
    this.#stopQuiet?.()
    this.#stopQuiet = this.#life.after(QUIET, this.#hurry)
    return this.#burst.outcome
  }

  /** Waits for no further change. Resolves with whether everything is saved. */
  flush(): Promise<boolean> {
    if (this.#life.isEnded) return Promise.resolve(false)
    if (!this.#burst) return Promise.resolve(true)
    const { outcome } = this.#burst
    this.#hurry()
    return outcome
  }

  /** For good; who waits learns that nothing is saved. */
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

  /** A newer value takes the place of the one that failed. */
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
    // What it changes in turn belongs to the next burst.
    this.#options.onSettled?.({ changed })
    end(succeeded)
  }
}
