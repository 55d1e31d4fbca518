import { locale } from '../native/locale'

/** Returns a text of the operating system in the phone's language: Chinese or English. */
export const inPhonesLanguage = (words: { en: string; zh: string }): string =>
  words[locale.preferredLanguages()[0]?.startsWith('zh') ? 'zh' : 'en']
