/** Where the service stands: chosen once, it decides servers and the dialling prefix. */
export const Services = {
  Spain: 'Spain',
  Australia: 'Australia',
  America: 'America',
  NewZealand: 'NewZealand',
  Canada: 'Canada',
  England: 'England',
  China: 'China',
} as const
export type Service = (typeof Services)[keyof typeof Services]

/** What a verification code is asked for. */
export const SendType = {
  regOrLogin: 'regOrLogin',
  changeMobile: 'changeMobile',
  delUser: 'delUser',
  resetPwd: 'resetPwd',
} as const
export type SendType = (typeof SendType)[keyof typeof SendType]

/** Keys of the user configuration list. */
export const ConfigKeys = { delUserReason: 'delUserReason' } as const

/** How a badge is online. */
export const NetworkStatus = { WIFI: 'WIFI', '4G': '4G', DISCONNECT: 'DISCONNECT' } as const
export type NetworkStatus = (typeof NetworkStatus)[keyof typeof NetworkStatus]

/** How a badge's change of network went. */
export const NetSwitchStatus = { success: 1, fail: 2 } as const

/** Why a badge isn't in the Wi-Fi that it was given: a wrong password, or no such network where it is. */
export type WifiObstacle = 'password' | 'missing'
