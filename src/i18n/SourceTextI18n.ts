import { isRecord } from '../core/isRecord'
import { storedJson } from '../native/files/storedJson'
import { locale } from '../native/locale'
import { isAndroid } from '../native/platform'
import { fillIn, KeyedI18n, type TextOptions } from './KeyedI18n'
import { LanguageKey, sourceText } from './texts'

/** Suffix of a text that is already translated. */
const DONE = 'NOFITSTR'

/** Stored translations that take precedence over the built-in ones: `{ t: translation }` by sentence. */
const OVERRIDES_KEY = 'app_languageInfo_key'
let overrides = new Map<string, unknown>()

function overriding(sentence: string): string | undefined {
  const entry = overrides.get(sentence)
  return isRecord(entry) && typeof entry.t === 'string' ? entry.t : undefined
}

interface FitOptions extends TextOptions {
  /** Language of this text only, instead of the app's. */
  tmpKey?: LanguageKey
}

/** Translates a Chinese text from the code or from the server, or every text of a list. */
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

/** Like `FitStr`, but returns values that aren't texts unchanged. */
export function SafeFitStr<Value>(value: Value): Value | string {
  return typeof value === 'string' ? FitStr(value) : value
}

/** Marks a text as translated, for functions that would translate it again, such as a toast. */
export const noTranslate = (text: string): string => (text.endsWith(DONE) ? text : text + DONE)

/** Returns a gender as text. The server sends 1, 2 or another number, or a Chinese word. */
export function mapGenderI18n<Value>(value: Value): Value | string {
  if (typeof value !== 'number') return SafeFitStr(value)
  return FitStr(value === 1 ? '男' : value === 2 ? '女' : '其他')
}

/** Names of the languages, in the order in which a role's are listed: roles also write in them. */
export const LanguageOptions: readonly { key: LanguageKey; label: string; shortLabel: string }[] = [
  { key: LanguageKey.zhCN, label: '简体中文', shortLabel: '中' },
  { key: LanguageKey.zhTW, label: '繁體中文', shortLabel: '繁' },
  { key: LanguageKey.enUS, label: 'English', shortLabel: 'EN' },
  { key: LanguageKey.jaJP, label: '日本語', shortLabel: '日' },
  { key: LanguageKey.koKR, label: '한국어', shortLabel: '한' },
  { key: LanguageKey.esES, label: 'Español', shortLabel: 'ES' },
]

export const getLanguageLabel = (language: string): string =>
  LanguageOptions.find(({ key }) => key === language)?.label ?? 'English'

/** Returns the app's language, for content that the server sends in several languages. */
export const getLocale = (): LanguageKey => KeyedI18n.language

/** Languages of the iOS host's own texts. Android's host accepts the app's tags. */
const IOS_CODES: Partial<Record<LanguageKey, string>> = {
  'es-ES': 'es',
  'zh-CN': 'zh-Hans',
  'zh-TW': 'zh-Hant',
}

/** Sets the language of the host's own texts. */
export function changeLanguageNative(language: LanguageKey) {
  locale.changeHostLanguage(isAndroid ? language : (IOS_CODES[language] ?? 'en'))
}

/** Sets the language of all texts. Called by the session once it has loaded the language. */
export function setupLanguage(language: LanguageKey): void {
  KeyedI18n.setLang(language)
  changeLanguageNative(language)
}

export async function loadOverrides(): Promise<void> {
  const stored = await storedJson(OVERRIDES_KEY)
  if (isRecord(stored)) overrides = new Map(Object.entries(stored))
}
