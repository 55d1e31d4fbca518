import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'

/** Milliseconds after which a change has usually reached all servers. */
export const USUAL_LAG = SECOND / 2
/** The longest that this takes. */
export const LAG = 3 * SECOND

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
export const mayBeBehind = (askedAt = Date.now()) => changedAt > askedAt - LAG && changedAt <= Date.now()

/**
 * What this phone has just done holds for three seconds against an answer that denies it: the server that was asked may
 * be behind the one that did it (stale read). Then it is asked once more.
 */
export class RecentWrite<Value = void> {
  readonly #retry = new Scope()
  #value!: Value
  #until = 0

  /** Call once the server has confirmed what was done. */
  confirm(value: Value) {
    this.#value = value
    this.#until = Date.now() + LAG
  }

  /** Whether to ignore an answer, because it denies what was done. `askAgain` runs when the three seconds are over. */
  overrules(isDenied: (value: Value) => boolean, askAgain = () => {}): boolean {
    const left = this.#until - Date.now()
    if (left <= 0 || !isDenied(this.#value)) return false
    this.#retry.clear()
    this.#retry.after(left, askAgain)
    return true
  }

  /** Asks no more, when the screen closes. */
  end = this.#retry.end
}

/**
 * Resolves once a server confirms what was just done, after three seconds at the latest: for what has to be known before
 * the user goes on, such as a new record.
 */
export async function untilKnown(isKnown: () => Promise<boolean>) {
  const life = new Scope()
  const isOver = life.pause(LAG).then(() => true)
  while (!(await Promise.race([isKnown().catch(() => false), isOver]))) await life.pause(SECOND / 2)
  life.end()
}
