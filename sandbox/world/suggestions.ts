import { ANSWERS, ASKED, DEFAULT_ANSWERS } from './answers'
import type { Intent, Line, Texts } from './types'

const COUNT = 3

/** Returns suggested answers to the role's last line, or to its question if it ends with one. */
export function suggestions(last?: Line): Texts[] {
  const answersIn = (table: Partial<Record<Intent, Texts[]>>) =>
    last?.to.map(topic => table[topic as Intent]).find(Boolean)
  const isAsked = last?.text.en.at(-1)?.endsWith('?')
  const usual = (isAsked && answersIn(ASKED)) || answersIn(ANSWERS) || DEFAULT_ANSWERS
  return [...(last?.replies ?? []), ...usual].slice(0, COUNT)
}
