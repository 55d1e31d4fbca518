import type * as All from '../src/i18n/texts'
import { LanguageKey } from '../src/i18n/texts/languages'
import { place } from './native/files/storage'
import { readOwn } from './phone/airplane'

export { LanguageKey }

/** The app's texts in one language: by key, and by the Chinese sentence that stands in the code. */
export interface Language {
  keyed: Record<string, string>
  sources: Record<string, string>
}

declare global {
  /** Where each language lies. */
  var languages: Record<LanguageKey, string>
  /** Those that are here. */
  var texts: Partial<Record<LanguageKey, Language>>
}

/**
 * A phone has all languages at hand. A browser gets the one that its page expects with the first scripts; another one is
 * read when somebody asks for it, and expected from then on.
 */
function textsIn(language: LanguageKey): Language {
  if (!texts[language]) {
    texts[language] = JSON.parse(readOwn(languages[language]).replace(/^.*?=/, ''))
    place.setItem('phone:language', language)
  }
  return texts[language]!
}

const find = (table: Record<string, string>, text: string) =>
  Object.hasOwn(table, text) ? table[text] : undefined

export const keyedText: typeof All.keyedText = (key, language) => find(textsIn(language).keyed, key)
export const sourceText: typeof All.sourceText = (sentence, language) =>
  find(textsIn(language).sources, sentence)
