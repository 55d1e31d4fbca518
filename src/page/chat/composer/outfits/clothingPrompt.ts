import { clamp } from '../../../../core/clamp'
import { FitStr, getLocale } from '../../../../i18n/SourceTextI18n'
import { LanguageKey } from '../../../../i18n/texts'

/** Languages that separate words by spaces. */
const SPACED: LanguageKey[] = [LanguageKey.enUS, LanguageKey.esES]

/**
 * Returns the sentence that asks the role to wear an outfit, in the app's language by default; empty if the outfit has
 * no name.
 */
export function buildClothingPrompt(name: string, locale?: LanguageKey): string {
  const clothName = name.trim()
  const wishIn = (tmpKey?: LanguageKey) => FitStr('换上${clothName}', { values: { clothName }, tmpKey })
  const wish = clothName && wishIn(locale)
  // A translation stored on the phone may lack the placeholder for the name. With an explicit language the built-in
  // text is used.
  return wish.includes(clothName) ? wish : wishIn(getLocale())
}

/** Inserts the request at the cursor, and returns the cursor behind it. */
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
