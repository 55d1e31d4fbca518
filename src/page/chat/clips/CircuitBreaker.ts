import { MINUTE } from '../../../core/time'

const WITHIN = 10 * MINUTE

/** Counts failures by name. After two within ten minutes there is no other attempt until these have passed. */
export class CircuitBreaker {
  /** Times of the last two failures. */
  readonly #times = new Map<string, number[]>()

  add(name: string) {
    this.#times.set(name, [...(this.#times.get(name) ?? []), Date.now()].slice(-2))
  }

  isOpen(name: string): boolean {
    const [first, second] = this.#times.get(name) ?? []
    return first !== undefined && second !== undefined && Date.now() - first < WITHIN
  }

  forget() {
    this.#times.clear()
  }
}
