/** In milliseconds. A longer pause restarts the count. */
const LONGEST_PAUSE = 1500

/** Detects a number of quick taps, which open hidden functions. */
export class TapCounter {
  readonly #wanted: number
  #count = 0
  #last = Number.NEGATIVE_INFINITY

  constructor(wanted: number) {
    this.#wanted = wanted
  }

  /** Returns true for the last tap needed, and restarts the count. */
  tap(): boolean {
    const now = performance.now()
    this.#count = now - this.#last > LONGEST_PAUSE ? 1 : this.#count + 1
    this.#last = now
    if (this.#count < this.#wanted) return false
    this.#count = 0
    return true
  }
}
