import { tooFewDiamonds } from './api/Call'
import type { Person } from './Records'
import type { Texts } from './world/types'

/** Diamonds that came or went, as the records show it. */
export interface Movement {
  at: number
  /** Below zero for what was spent. */
  diamonds: number
  remark: Texts
}

function move(person: Person, diamonds: number, remark: Texts) {
  if (!diamonds) return
  person.diamonds += diamonds
  person.movements = [...(person.movements ?? []), { at: Date.now(), diamonds, remark }]
}

// Every diamond moves through these two, so that balance and records agree.

export const credit = (person: Person, diamonds: number, remark: Texts) => move(person, diamonds, remark)

/** Refuses who has too few. */
export function debit(person: Person, diamonds: number, remark: Texts) {
  if (diamonds > person.diamonds) throw tooFewDiamonds()
  move(person, -diamonds, remark)
}
