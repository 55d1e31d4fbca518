import { Platform } from 'react-native'

// Destructured, because a production bundle replaces the literal `Platform.OS` by the browser's value.
const { OS: system, Version, constants } = Platform

/** The phone's system. In the browser this is the simulated phone's, so there is no third value. */
export const OS = system as 'ios' | 'android'
export const isAndroid = OS === 'android'
export const isIOS = OS === 'ios'

/** Android's API level, or the major version of iOS. */
export const systemVersion = Number.parseInt(String(Version), 10)

/** The version as users know it: "14" or "18.0". */
export const systemVersionName = String((constants as { Release?: string } | undefined)?.Release ?? Version)

/** False on an iPad, even if the app's window there has the size of a phone's. */
export const isIPhone =
  isIOS && (constants as { interfaceIdiom?: string } | undefined)?.interfaceIdiom !== 'pad'

/** The phone's brand in lower case. */
export const deviceBrand = String(
  (constants as { Brand?: string } | undefined)?.Brand ?? 'apple',
).toLowerCase()
