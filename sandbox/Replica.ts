import { SECOND } from '../src/core/time'

/** Milliseconds after which a change has reached all servers. */
const LAG = SECOND / 2

/** The data as it was half a second ago, like a database's copies from which servers read. */
export class Replica<Data> {
  /** The data after its last change, as JSON. */
  #latest = ''
  /** The data before each change of the last half second. */
  #earlier: { until: number; data: string }[] = []

  /** Call before the first change, and after each. */
  update(data: Data): void {
    const latest = JSON.stringify(data)
    if (latest === this.#latest) return
    if (this.#latest) this.#earlier.push({ until: Date.now() + LAG, data: this.#latest })
    this.#latest = latest
  }

  /** Returns a copy; undefined if nothing has changed lately. */
  read(): Data | undefined {
    this.#earlier = this.#earlier.filter(({ until }) => until > Date.now())
    const [oldest] = this.#earlier
    return oldest && JSON.parse(oldest.data)
  }
}
