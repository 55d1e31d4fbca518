import { isRecord } from '../core/isRecord'
import { storedJson } from '../native/files/storedJson'
import { locale } from '../native/locale'
import { isAndroid } from '../native/platform'
import { fillIn, KeyedI18n, type TextOptions } from './KeyedI18n'
import { LanguageKey, sourceText } from './texts'

/** The end of a text that is in its final language already. */
const DONE = 'NOFITSTR'

/** Translations that the phone holds against the built-in ones: sentence, then `{ t: translation }`. */
const OVERRIDES_KEY = 'app_languageInfo_key'
let overrides = new Map<string, unknown>()

function overriding(sentence: string): string | undefined {
  const entry = overrides.get(sentence)
  return isRecord(entry) && typeof entry.t === 'string' ? entry.t : undefined
}

interface FitOptions extends TextOptions {
  /** Another language than the app's, for this text alone. */
  tmpKey?: LanguageKey
}

/** The translation of a Chinese text that stands in the code or comes from the server, or of each text of a list. */
export function FitStr(text: string | undefined, options?: FitOptions): string
export function FitStr(texts: string[], options?: FitOptions): string[]
export function FitStr(text: string | string[] = '', options: FitOptions = {}): string | string[] {
  if (typeof text !== 'string') return text.map(each => FitStr(each, options))
  if (text.endsWith(DONE)) return text.slice(0, -DONE.length)
  const { tmpKey } = options
  const translation = tmpKey
    ? sourceText(text, tmpKey)
    : (overriding(text) ?? sourceText(text, KeyedI18n.language))
  return fillIn(translation ?? text, options)
}

/** The same for a value that may be no text; that one comes back as it is. */
export function SafeFitStr<Value>(value: Value): Value | string {
  return typeof value === 'string' ? FitStr(value) : value
}

/** Lets a text that is translated already pass through a function that translates again, a toast for one. */
export const noTranslate = (text: string): string => (text.endsWith(DONE) ? text : text + DONE)

/** The server tells a gender as 1, 2 or another number, or as a Chinese word. */
export function mapGenderI18n<Value>(value: Value): Value | string {
  if (typeof value !== 'number') return SafeFitStr(value)
  return FitStr(value === 1 ? '男' : value === 2 ? '女' : '其他')
}

export const LanguageOptions: readonly { key: LanguageKey; label: string; shortLabel: string }[] = [
  { key: LanguageKey.enUS, label: 'English', shortLabel: 'EN' },
  { key: LanguageKey.esES, label: 'Español', shortLabel: 'ES' },
  { key: LanguageKey.zhCN, label: '简体中文', shortLabel: '中' },
  { key: LanguageKey.zhTW, label: '繁體中文', shortLabel: '繁' },
  { key: LanguageKey.jaJP, label: '日本語', shortLabel: '日' },
  { key: LanguageKey.koKR, label: '한국어', shortLabel: '한' },
]

export const getLanguageLabel = (language: string): string =>
  LanguageOptions.find(({ key }) => key === language)?.label ?? 'English'

/** The app's language, for content that the server gives by language. */
export const getLocale = (): LanguageKey => KeyedI18n.language

/** On iOS the host has texts in these languages; elsewhere it takes the app's tags. */
const IOS_CODES: Partial<Record<LanguageKey, string>> = {
  'es-ES': 'es',
  'zh-CN': 'zh-Hans',
  'zh-TW': 'zh-Hant',
}

/** Tells the host the language, for its own texts. */
export function changeLanguageNative(language: LanguageKey) {
  locale.changeHostLanguage(isAndroid ? language : (IOS_CODES[language] ?? 'en'))
}

/** Every text speaks this language from now on. The session calls it once it knows its language. */
export async function setupLanguage(language: LanguageKey): Promise<void> {
  KeyedI18n.setLang(language)
  changeLanguageNative(language)
  const stored = await storedJson(OVERRIDES_KEY)
  if (isRecord(stored)) overrides = new Map(Object.entries(stored))
}
