import { Platform } from 'react-native'

// Read once by destructuring: a production bundle replaces the literal `Platform.OS` by the browser's value.
const { OS: system, Version, constants } = Platform

/** The phone's system. The simulator answers "ios" or "android" too: the browser is no third platform. */
export const OS = system as 'ios' | 'android'
export const isAndroid = OS === 'android'
export const isIOS = OS === 'ios'

/** Android's API level, or the major version of iOS. */
export const systemVersion = Number.parseInt(String(Version), 10)

/** As people know it: "14" or "18.0". */
export const systemVersionName = String((constants as { Release?: string } | undefined)?.Release ?? Version)

/** A tablet or an unfolded phone may give the app a phone's window all the same. */
export const isIPhone =
  isIOS && (constants as { interfaceIdiom?: string } | undefined)?.interfaceIdiom !== 'pad'

/** Who made the phone, in lower case. */
export const deviceBrand = String(
  (constants as { Brand?: string } | undefined)?.Brand ?? 'apple',
).toLowerCase()
