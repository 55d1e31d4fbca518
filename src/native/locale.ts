import { getCalendars, getLocales } from 'expo-localization'
import { NativeModules } from 'react-native'

export interface Locale {
  /** The languages that the phone's owner prefers, the best first: "zh-Hant-TW". */
  preferredLanguages(): string[]
  /** "Asia/Tokyo". */
  timeZone(): string
  /** The host's own texts follow the app's language. */
  changeHostLanguage(code: string): void
}

export const locale: Locale = {
  preferredLanguages: () => getLocales().map(({ languageTag }) => languageTag),
  timeZone: () => getCalendars()[0].timeZone ?? 'UTC',
  changeHostLanguage: code => NativeModules.RNI18n?.changeLanguage?.(code),
}
