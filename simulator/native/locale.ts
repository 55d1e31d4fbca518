import type { Locale } from '../../src/native/locale'

/** The phone speaks its browser's languages, or the one that its address names: `?lang=ja-JP`. */
const chosen = typeof location === 'undefined' ? null : new URLSearchParams(location.search).get('lang')

export const locale: Locale = {
  preferredLanguages: () => (chosen ? [chosen] : [...navigator.languages]),
  timeZone: () => Intl.DateTimeFormat().resolvedOptions().timeZone,
  changeHostLanguage(code) {
    if (typeof document !== 'undefined') document.documentElement.lang = code
  },
}
