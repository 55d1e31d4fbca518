import type { Locale } from '../../src/native/locale'
import { address } from '../phone/address'

/** The phone speaks its browser's languages, unless its address names another one. */
const chosen = address.get('lang')

export const locale: Locale = {
  preferredLanguages: () => (chosen ? [chosen] : [...navigator.languages]),
  timeZone: () => Intl.DateTimeFormat().resolvedOptions().timeZone,
  changeHostLanguage(code) {
    if (typeof document !== 'undefined') document.documentElement.lang = code
  },
}
