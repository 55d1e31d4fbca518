import { clamp } from '../../../../core/clamp'
import { FitStr, getLocale } from '../../../../i18n/SourceTextI18n'
import { LanguageKey } from '../../../../i18n/texts'

/** Languages that part words by spaces. */
const SPACED: LanguageKey[] = [LanguageKey.enUS, LanguageKey.esES]

/**
 * What the user says to have the role wear something, in the app's language unless another is named; nothing for an
 * outfit without a name.
 */
export function buildClothingPrompt(name: string, locale?: LanguageKey): string {
  const clothName = name.trim()
  const wishIn = (tmpKey?: LanguageKey) => FitStr('换上${clothName}', { values: { clothName }, tmpKey })
  const wish = clothName && wishIn(locale)
  // A translation that the phone has stored may lack the place for the name. A named language gives the built-in one.
  return wish.includes(clothName) ? wish : wishIn(getLocale())
}

/** Puts the wish into a draft, and the caret behind it. */
export function insertClothingPrompt(text: string, name: string, cursor: number, locale?: LanguageKey) {
  const wish = buildClothingPrompt(name, locale)
  const place = clamp(cursor, 0, text.length)
  const before = text.slice(0, place)
  const after = text.slice(place)
  const isSpaced = wish !== '' && SPACED.includes(locale ?? getLocale())
  const lead = isSpaced && /\S$/.test(before) ? ' ' : ''
  const trail = isSpaced && /^\S/.test(after) ? ' ' : ''
  return { text: before + lead + wish + trail + after, cursor: place + lead.length + wish.length }
}
