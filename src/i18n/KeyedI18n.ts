import { isRecord } from '../core/isRecord'
import { RemoteTexts } from './RemoteTexts'
import { keyedText, LanguageKey, type TextKey } from './texts'

export type { TextKey }

export interface TextOptions {
  /** Values for the placeholders of a text, by name. */
  values?: Record<string, unknown>
}

/**
 * Replaces the placeholders of a text, in a single pass: a value like "${price}" isn't replaced again. A placeholder
 * without a value stays.
 */
export function fillIn(text: string, { values }: TextOptions = {}): string {
  if (!values) return text
  return text.replace(/\$\{(\w+)\}/g, (slot, name: string) =>
    Object.hasOwn(values, name) ? String(values[name]) : slot,
  )
}

/** Returns the language for a locale's tag, such as "zh_HK"; null if the app doesn't support it. */
export function matchLanguageTag(tag: string | undefined): LanguageKey | null {
  const [language, script = ''] = (tag ?? '').trim().toLowerCase().replaceAll('_', '-').split('-')
  if (language === 'zh')
    return ['hant', 'tw', 'hk', 'mo'].includes(script) ? LanguageKey.zhTW : LanguageKey.zhCN
  return Object.values(LanguageKey).find(key => key.startsWith(`${language}-`)) ?? null
}

/** Sends a request to the server. Passed in, because the request layer depends on this one. */
type AskServer = (url: string, params: Record<string, unknown>) => Promise<{ data?: unknown }>

/** Texts by key. The language is set once, when the session has loaded it; another one requires a restart. */
export class KeyedTexts {
  readonly #remote = new RemoteTexts()
  #language: LanguageKey = LanguageKey.zhCN

  get language() {
    return this.#language
  }

  setLang(language: LanguageKey) {
    this.#language = language
  }

  /** Returns the text of a key. An unknown key is returned itself. */
  t = (key: TextKey, options?: TextOptions): string => {
    // Records from the server may lack a key, in spite of their type.
    if (typeof key !== 'string') return key
    return fillIn(this.#find(key) ?? key, options)
  }

  /** For keys that only the server may have. Returns the text, or else the fallback. */
  tOr = <Fallback>(key: string, fallback: Fallback, options?: TextOptions): string | Fallback => {
    const text = this.#find(key) ?? fallback
    return typeof text === 'string' ? fillIn(text, options) : text
  }

  /**
   * Loads the texts that were stored earlier, and asks the server for newer ones. Resolves with whether it has
   * answered.
   */
  async preload(askServer: AskServer): Promise<boolean> {
    const language = this.#language
    await this.#remote.load(language)
    const { version } = this.#remote
    const reply = await askServer('/api/badge/user/i18n/getList', version ? { version } : {}).then(
      ({ data }) => data,
      () => undefined,
    )
    if (!isRecord(reply)) return false
    const texts = isRecord(reply.translations) ? reply.translations : undefined
    // A valid answer has either new texts or `notModified`, never both.
    if ((reply.notModified === true) === (texts !== undefined)) return false
    await this.#remote.store(language, typeof reply.version === 'string' ? reply.version : '', texts)
    return true
  }

  #find = (key: string) => this.#remote.find(key) ?? keyedText(key, this.#language)
}

export const KeyedI18n = new KeyedTexts()
export const { t, tOr } = KeyedI18n
