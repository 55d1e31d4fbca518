import type { NetworkStatus } from '../../config/Constants'
import { createLog } from '../../core/log'
import { ApiClient } from '../requests/ApiClient'

const log = createLog('DccDeviceApi')

/** What the servers know of a device. */
export interface DeviceBaseInfo {
  serialNumber?: string
  macId?: string
  /** The asking user's binding. */
  userToyId?: number | string
  userToyName?: string
  firmwareVersion?: string
  /** For the outside agent that may drive the device. */
  aiToken?: string
  sdcardFreeMB?: number
  sdcardTotalMB?: number
  /** Settings in the server's words. */
  autoScreenOffDesc?: string
  autoScreenOffShutdownDesc?: string
  /** "open" when the device shows what its role has planned. */
  scheduleOverviewSwitch?: string
}

export interface NetConnectionInfo {
  /** Empty as long as the device has told nothing. */
  connectionStatus?: NetworkStatus | ''
  /** The Wi-Fi that it is in. */
  connectionName?: string
  /** As in `UserToyDevice`. */
  flag?: string
}

type Member =
  | 'queryDeviceBaseInfo'
  | 'queryNetConnectionInfo'
  | 'queryDeviceOnlineStatus'
  | 'updateScreenOff'
  | 'formatSdCard'
  | 'switchNet'
  | 'getSwitchNet'
  | 'openWifi'
  | 'saveWifi'
  | 'closeWifi'
  | 'deleteWifi'
  | 'getWifiRecord'

const pathOf = (member: Member) => `/api/dcc/dcc/device/${member}`

/**
 * The servers' relay to a badge, which the app never speaks to directly while it is online. Both ways send the same;
 * they differ in who tells people of a failure.
 */
export const DccDeviceApi = {
  /** Fails with the server's refusal. */
  request: <Data = unknown>(
    member: Member,
    serialNumber: string,
    fields: object = {},
    signal?: AbortSignal,
  ) =>
    ApiClient.doPostRequest<Data>(
      pathOf(member),
      { serialNumber, bizCode: 'badge', ...fields },
      undefined,
      signal,
    ),

  /** Tells people of a failure, and gives nothing then. */
  ask: <Data = unknown>(member: Member, serialNumber: string, fields: object = {}) =>
    ApiClient.commonPost<Data>(pathOf(member), { serialNumber, bizCode: 'badge', ...fields }),

  /** Whether the servers can reach the device. */
  async isOnline(serialNumber: string): Promise<boolean> {
    const { data } = await DccDeviceApi.request<{ deviceStatus?: string }>(
      'queryDeviceOnlineStatus',
      serialNumber,
    )
    return data?.deviceStatus === 'online' || data?.deviceStatus === 'ready'
  },

  /** The serial number of a badge that isn't known but by its own address. */
  async serialOf(macId: string): Promise<string> {
    const { data } = await DccDeviceApi.request<DeviceBaseInfo>('queryDeviceBaseInfo', macId, {
      source: 'ESP32',
    })
    if (!data?.serialNumber) throw new Error('获取设备信息失败')
    return data.serialNumber
  },

  /** Whether a device shows what its role has planned. */
  updateScheduleOverview: (serialNumber: string, scheduleOverview: boolean) =>
    ApiClient.doPostRequest('/api/dcc/updateScheduleOverview', {
      serialNumber,
      scheduleOverview,
      bizCode: 'badge',
    }),

  /** The networks that a badge knows; nothing when nobody can tell, which people are told then. */
  netInfo: (serialNumber: string) =>
    ApiClient.commonPost<{ ssid?: string; ssids?: string[] }>('/api/dcc/dcc/device/netInfo', {
      serialNumber,
    }),

  /** The picture with which a device greets on its first day; empty when there is none, or nobody can tell. */
  async firstBindPicture(toySn: string): Promise<string> {
    if (!toySn) return ''
    try {
      const path = '/api/badge/userToy/queryToyFirstBindConfig'
      const { data } = await ApiClient.doPostRequest<{ popUpPrompt?: unknown; popUpPromptUrl?: string }>(
        path,
        {
          toySn,
        },
      )
      return data?.popUpPrompt === true ? (data.popUpPromptUrl ?? '') : ''
    } catch (error) {
      log.warn('no word about the first day', { error })
      return ''
    }
  },
}
