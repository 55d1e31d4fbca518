import { fillIn, KeyedI18n, type TextValues } from './KeyedI18n'
import { LanguageKey, sourceText } from './texts'

/** The translation of a Chinese text that stands in the code or comes from the server. */
export function FitStr(text: string | undefined, values?: TextValues): string {
  const sentence = text ?? ''
  return fillIn(
    sourceText(sentence, KeyedI18n.language) ?? (sourceText(sentence, LanguageKey.enUS) || sentence),
    values,
  )
}
