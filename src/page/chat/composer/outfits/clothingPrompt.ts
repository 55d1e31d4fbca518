import { FitStr, getLocale } from '../../../../i18n/SourceTextI18n'
import { LanguageKey } from '../../../../i18n/texts'

/** Languages that part words by spaces. */
const SPACED: LanguageKey[] = [LanguageKey.enUS, LanguageKey.esES]

/** What the user says to have the role wear something; nothing for an outfit without a name. */
export function buildClothingPrompt(name: string): string {
  const clothName = name.trim()
  return clothName && FitStr('换上${clothName}', { values: { clothName } })
}

/** Puts the wish into a draft, and the caret behind it. */
export function insertClothingPrompt(text: string, name: string, cursor: number) {
  const wish = buildClothingPrompt(name)
  const before = text.slice(0, cursor)
  const after = text.slice(cursor)
  const isSpaced = wish !== '' && SPACED.includes(getLocale())
  const lead = isSpaced && /\S$/.test(before) ? ' ' : ''
  const trail = isSpaced && /^\S/.test(after) ? ' ' : ''
  return { text: before + lead + wish + trail + after, cursor: cursor + lead.length + wish.length }
}
