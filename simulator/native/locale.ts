import type { Locale } from '../../src/native/locale'
import { address } from '../phone/address'

/** The phone speaks its browser's languages, unless its address names another one. */
const chosen = address.get('lang')

/** Not every browser has it yet. The older way loads all rules for dates: 10 ms, a tenth of the app's start. */
const { Temporal } = globalThis as { Temporal?: { Now: { timeZoneId(): string } } }

export const locale: Locale = {
  preferredLanguages: () => (chosen ? [chosen] : [...navigator.languages]),
  timeZone: () => Temporal?.Now.timeZoneId() ?? Intl.DateTimeFormat().resolvedOptions().timeZone,
  changeHostLanguage(code) {
    if (typeof document !== 'undefined') document.documentElement.lang = code
  },
}
