import { getCalendars, getLocales } from 'expo-localization'
import { NativeModules } from 'react-native'

export interface Locale {
  /** The user's preferred languages, the most preferred first, such as "zh-Hant-TW". */
  preferredLanguages(): string[]
  /** The phone's time zone, such as "Asia/Tokyo". */
  timeZone(): string
  /** Sets the language of the host's own texts. */
  changeHostLanguage(code: string): void
}

export const locale: Locale = {
  preferredLanguages: () => getLocales().map(({ languageTag }) => languageTag),
  timeZone: () => getCalendars()[0].timeZone ?? 'UTC',
  changeHostLanguage: code => NativeModules.RNI18n?.changeLanguage?.(code),
}
