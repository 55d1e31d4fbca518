import type { Locale } from '../../src/native/locale'
import { address } from '../phone/address'

/** `?lang=` replaces the browser's languages. */
const chosen = address.get('lang')

/** Not available in all browsers. The alternative, `Intl.DateTimeFormat`, takes 10 ms, a tenth of the app's start. */
const { Temporal } = globalThis as { Temporal?: { Now: { timeZoneId(): string } } }

export const locale: Locale = {
  preferredLanguages: () => (chosen ? [chosen] : [...navigator.languages]),
  timeZone: () => Temporal?.Now.timeZoneId() ?? Intl.DateTimeFormat().resolvedOptions().timeZone,
  changeHostLanguage(code) {
    if (typeof document !== 'undefined') document.documentElement.lang = code
  },
}
