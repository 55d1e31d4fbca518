/** The app's languages, by the tags that storage, request headers and the server use. */
export const LanguageKey = {
  enUS: 'en-US',
  esES: 'es-ES',
  zhCN: 'zh-CN',
  zhTW: 'zh-TW',
  jaJP: 'ja-JP',
  koKR: 'ko-KR',
} as const
export type LanguageKey = (typeof LanguageKey)[keyof typeof LanguageKey]

/**
 * One text in all languages. Where a language is missing, the English text is shown. `t` replaces placeholders like
 * `${name}`: a text is never a template literal.
 */
export type Row = { en: string; cn: string; tw?: string; es?: string; ja?: string; ko?: string }

/** Texts by key. A key consists of owner, kind and name. */
export type Table = Record<string, Row>

/**
 * Texts by the Chinese sentence in the code, which is also the text for `zh-CN`. Only Korean may be missing: a
 * translated text may be looked up here again, and would turn into English if its language were missing.
 */
export type SourceTable = Record<string, { en: string; tw: string; es: string; ja: string; ko?: string }>

/** The column of a `Row` for each language. */
export const COLUMN: Record<LanguageKey, keyof Row> = {
  'en-US': 'en',
  'es-ES': 'es',
  'zh-CN': 'cn',
  'zh-TW': 'tw',
  'ja-JP': 'ja',
  'ko-KR': 'ko',
}
