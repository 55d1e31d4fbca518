/** Taps further apart than this are no row of taps. */
const LONGEST_PAUSE = 1500

/** Finds somebody who taps so often on purpose. */
export class TapCounter {
  readonly #wanted: number
  #count = 0
  #last = Number.NEGATIVE_INFINITY

  constructor(wanted: number) {
    this.#wanted = wanted
  }

  /** True for the tap that completes the row; the next one begins anew. */
  tap(): boolean {
    const now = performance.now()
    this.#count = now - this.#last > LONGEST_PAUSE ? 1 : this.#count + 1
    this.#last = now
    if (this.#count < this.#wanted) return false
    this.#count = 0
    return true
  }
}
