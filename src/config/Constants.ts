/** Region of the service. Chosen once, it determines the servers and the dialling prefix. */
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

/** Purpose of a verification code. */
export const SendType = {
  regOrLogin: 'regOrLogin',
  changeMobile: 'changeMobile',
  delUser: 'delUser',
  resetPwd: 'resetPwd',
} as const
export type SendType = (typeof SendType)[keyof typeof SendType]

/** Keys of the user configuration list. */
export const ConfigKeys = { delUserReason: 'delUserReason' } as const

/** How a badge is connected. */
export const NetworkStatus = { WIFI: 'WIFI', '4G': '4G', DISCONNECT: 'DISCONNECT' } as const
export type NetworkStatus = (typeof NetworkStatus)[keyof typeof NetworkStatus]

/** Result of a badge's change of network. */
export const NetSwitchStatus = { success: 1, fail: 2 } as const

/** Why a badge couldn't join its Wi-Fi: a wrong password, or no such network nearby. */
export type WifiObstacle = 'password' | 'missing'
