import { isRecord } from '../core/isRecord'
import { RemoteTexts } from './RemoteTexts'
import { keyedText, LanguageKey, type TextKey } from './texts'

export type { TextKey }

export interface TextOptions {
  /** What stands in the place of `${name}`. */
  values?: Record<string, unknown>
}

/** Puts the values into a text, once: a name that reads "${price}" stays one. A placeholder without a value stays. */
export function fillIn(text: string, { values }: TextOptions = {}): string {
  if (!values) return text
  return text.replace(/\$\{(\w+)\}/g, (slot, name: string) =>
    Object.hasOwn(values, name) ? String(values[name]) : slot,
  )
}

/** The language of a locale's tag, "zh_HK" for one; null when the app doesn't speak it. */
export function matchLanguageTag(tag: string | undefined): LanguageKey | null {
  const [language, script = ''] = (tag ?? '').trim().toLowerCase().replaceAll('_', '-').split('-')
  if (language === 'zh')
    return ['hant', 'tw', 'hk', 'mo'].includes(script) ? LanguageKey.zhTW : LanguageKey.zhCN
  return Object.values(LanguageKey).find(key => key.startsWith(`${language}-`)) ?? null
}

/** A request to the server that shows nothing when it fails; requests live above the texts. */
type AskServer = (url: string, params: Record<string, unknown>, silent: boolean) => Promise<unknown>

/** Texts by key. The language is settled once, when the session has loaded it; a new one needs a restart. */
export class KeyedTexts {
  readonly #remote = new RemoteTexts()
  #language: LanguageKey = LanguageKey.zhCN

  get language() {
    return this.#language
  }

  setLang(language: LanguageKey) {
    this.#language = language
  }

  /** The text of a key; a key that nobody knows shows as itself. */
  t = (key: TextKey, options?: TextOptions): string => {
    // The server's records may lack a key that the types promise.
    if (typeof key !== 'string') return key
    return fillIn(this.#find(key) ?? key, options)
  }

  /** For keys that only the server may know: its text, else the fallback. */
  tOr = <Fallback>(key: string, fallback: Fallback, options?: TextOptions): string | Fallback => {
    const text = this.#find(key) ?? fallback
    return typeof text === 'string' ? fillIn(text, options) : text
  }

  /** Takes the texts of the last start and asks the server for newer ones. Resolves with whether it answered. */
  async preload(askServer: AskServer): Promise<boolean> {
    const language = this.#language
    await this.#remote.load(language)
    const { version } = this.#remote
    const reply = await askServer('/api/badge/user/i18n/getList', version ? { version } : {}, true)
    if (!isRecord(reply)) return false
    const texts = isRecord(reply.translations) ? reply.translations : undefined
    // Either new texts or the word that nothing is new; both or neither is no answer.
    if ((reply.notModified === true) === (texts !== undefined)) return false
    await this.#remote.store(language, typeof reply.version === 'string' ? reply.version : '', texts)
    return true
  }

  #find = (key: string) => this.#remote.find(key) ?? keyedText(key, this.#language)
}

export const KeyedI18n = new KeyedTexts()
export const { t, tOr } = KeyedI18n
