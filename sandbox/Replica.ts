import { SECOND } from '../src/core/time'

/** Milliseconds after which a change has reached all servers. */
const LAG = SECOND / 2

/** The data as it was half a second ago, like a database's copies from which servers read. */
export class Replica<Data> {
  /** The data after its last change, as JSON. */
  #latest = ''
  /** The data before each change of the last half second. */
  #earlier: { until: number; data: string }[] = []

  /** Call before a change. What has changed since the last one, for instance by a test, counts as known. */
  begin(data: Data): void {
    this.#latest = JSON.stringify(data)
  }

  /** Call after a change. */
  update(data: Data): void {
    const before = this.#latest
    this.begin(data)
    if (before && before !== this.#latest) this.#earlier.push({ until: Date.now() + LAG, data: before })
  }

  /** Returns a copy; undefined if nothing has changed lately. */
  read(): Data | undefined {
    this.#earlier = this.#earlier.filter(({ until }) => until > Date.now())
    const [oldest] = this.#earlier
    return oldest && JSON.parse(oldest.data)
  }
}
