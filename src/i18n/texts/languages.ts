/** The languages of the app, as they are named in storage, in request headers and by the server. */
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
 * One text in all languages. A language that is left out shows the English one.
 * `${name}` in a text is filled in by `t`; a text is never a template literal.
 */
export type Row = { en: string; cn: string; tw?: string; es?: string; ja?: string; ko?: string }

/** Texts by key: owner, kind and name. */
export type Table = Record<string, Row>

/**
 * Texts by the Chinese sentence that stands in the code, which is also the text for `zh-CN`. Only Korean may be
 * left out: a translated text can pass this table again, and a gap would then turn it into English.
 */
export type SourceTable = Record<string, { en: string; tw: string; es: string; ja: string; ko?: string }>

/** The column of a row that holds a language. */
export const COLUMN: Record<LanguageKey, keyof Row> = {
  'en-US': 'en',
  'es-ES': 'es',
  'zh-CN': 'cn',
  'zh-TW': 'tw',
  'ja-JP': 'ja',
  'ko-KR': 'ko',
}
