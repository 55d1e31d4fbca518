import { keyedText, LanguageKey, type TextKey } from './texts'

export type { TextKey }
/** What stands in the place of `${name}`. */
export type TextValues = Record<string, unknown>

/** Puts the values into a text; a placeholder without a value stays. */
export function fillIn(text: string, values?: TextValues): string {
  if (!values) return text
  return Object.entries(values).reduce((filled, [name, value]) => {
    return filled.replaceAll(`\${${name}}`, () => String(value))
  }, text)
}

/** Texts by key, in the language that the session settled on. */
export class KeyedTexts {
  #language: LanguageKey = LanguageKey.zhCN

  get language() {
    return this.#language
  }

  setLang(language: LanguageKey) {
    if (language) this.#language = language
  }

  /** The text of a key; a key that nobody knows shows as itself. */
  t = (key: TextKey, values?: TextValues): string => {
    if (typeof key !== 'string' || !key) return key
    return fillIn(this.#find(key) ?? key, values)
  }

  /** For keys that only the server knows: its text, or the fallback. */
  tOr = <Fallback>(key: string, fallback: Fallback, values?: TextValues): string | Fallback => {
    const text = (key && this.#find(key)) || undefined
    if (text !== undefined) return fillIn(text, values)
    return typeof fallback === 'string' ? fillIn(fallback, values) : fallback
  }

  #find(key: string): string | undefined {
    return (
      keyedText(key, this.#language) ?? keyedText(key, LanguageKey.enUS) ?? keyedText(key, LanguageKey.zhCN)
    )
  }
}

export const KeyedI18n = new KeyedTexts()
export const { t, tOr } = KeyedI18n
