import type * as All from '../src/i18n/texts'
import { LanguageKey } from '../src/i18n/texts/languages'
import { localEntries } from './native/files/localEntries'
import { readAppFile } from './phone/airplane'

export { LanguageKey }

/** The app's texts in one language, by key and by the Chinese source text. */
export interface Language {
  keyed: Record<string, string>
  sources: Record<string, string>
}

declare global {
  /** Address of each language's file. */
  var languages: Record<LanguageKey, string>
  /** The languages that have loaded. */
  var texts: Partial<Record<LanguageKey, Language>>
}

/**
 * Returns the texts of a language. The page loads the expected language with its first scripts; any other is read here,
 * synchronously, and is the expected one from the next start on.
 */
function textsIn(language: LanguageKey): Language {
  if (!texts[language]) {
    texts[language] = JSON.parse(readAppFile(languages[language]).replace(/^.*?=/, ''))
    localEntries.setItem('phone:language', language)
  }
  return texts[language]!
}

const find = (table: Record<string, string>, text: string) =>
  Object.hasOwn(table, text) ? table[text] : undefined

export const keyedText: typeof All.keyedText = (key, language) => find(textsIn(language).keyed, key)
export const sourceText: typeof All.sourceText = (sentence, language) =>
  find(textsIn(language).sources, sentence)
