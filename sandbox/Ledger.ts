import { tooFewDiamonds } from './api/Call'
import type { Person } from './Records'
import type { Texts } from './world/types'

/** An entry of the diamond history. */
export interface Movement {
  at: number
  /** Negative for expenses. */
  diamonds: number
  remark: Texts
}

function move(person: Person, diamonds: number, remark: Texts) {
  if (!diamonds) return
  person.diamonds += diamonds
  person.movements = [...(person.movements ?? []), { at: Date.now(), diamonds, remark }]
}

// All changes of the balance go through `credit` and `debit`, so that the history adds up to it.

export const credit = (person: Person, diamonds: number, remark: Texts) => move(person, diamonds, remark)

/** Throws a refusal if the balance is too low. */
export function debit(person: Person, diamonds: number, remark: Texts) {
  if (diamonds > person.diamonds) throw tooFewDiamonds()
  move(person, -diamonds, remark)
}
