import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'

/** Milliseconds after which a change has usually reached all servers. */
export const USUAL_REPLICATION_LAG = SECOND / 2
/** The longest that this takes. */
export const MAX_REPLICATION_LAG = 3 * SECOND

/** When this phone has last changed something, or heard that its order was carried out. */
let changedAt = 0

/**
 * `ApiClient.mutate` calls this before and after its request: what is loaded meanwhile may be the old value. Call it once
 * polled work has ended, too: other servers may not know yet.
 */
export function noteChange() {
  changedAt = Date.now()
}

/**
 * True if something has changed since, or less than three seconds before: the server may not have known it. A change in the
 * future means that the phone's clock was set back.
 */
export const mayBeStale = (askedAt = Date.now()) =>
  changedAt > askedAt - MAX_REPLICATION_LAG && changedAt <= Date.now()

/**
 * Ignores stale reads: for three seconds after a write, an answer that contradicts it may come from a server that
 * doesn't know of it yet. The data is then requested once more.
 */
export class RecentWrite<Value = void> {
  readonly #retry = new Scope()
  #value!: Value
  #until = 0

  /** Call once the server has confirmed what was done. */
  confirm(value: Value) {
    this.#value = value
    this.#until = Date.now() + MAX_REPLICATION_LAG
  }

  /**
   * Returns true for an answer that contradicts the write, and so has to be ignored. `refetch` runs when the three
   * seconds are over.
   */
  rejectsAsStale(contradicts: (value: Value) => boolean, refetch = () => {}): boolean {
    const left = this.#until - Date.now()
    // More than three seconds are left if the phone's clock was set back.
    if (left <= 0 || left > MAX_REPLICATION_LAG || !contradicts(this.#value)) return false
    this.#retry.clear()
    this.#retry.after(left, refetch)
    return true
  }

  /** Asks no more, when the screen closes. */
  end = this.#retry.end
}

/**
 * Resolves once a server confirms what was just done, after three seconds at the latest: for what has to be known before
 * the user goes on, such as a new record.
 */
export async function untilReplicated(isKnown: () => Promise<boolean>) {
  const life = new Scope()
  const isOver = life.pause(MAX_REPLICATION_LAG).then(() => true)
  while (!(await Promise.race([isKnown().catch(() => false), isOver]))) await life.pause(SECOND / 2)
  life.end()
}
