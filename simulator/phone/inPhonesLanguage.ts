import { locale } from '../native/locale'

/** The system's own words: it knows two languages. */
export const inPhonesLanguage = (words: { en: string; zh: string }): string =>
  words[locale.preferredLanguages()[0]?.startsWith('zh') ? 'zh' : 'en']
