import type { NetworkStatus } from '../../config/Constants'
import { createLog } from '../../core/log'
import { ApiClient } from '../requests/ApiClient'
import type { SettingStore } from '../saved/savedSetting'

const log = createLog('DccDeviceApi')

export interface DeviceBaseInfo {
  serialNumber?: string
  macId?: string
  /** Id of the user's binding to the device. */
  userToyId?: number | string
  userToyName?: string
  firmwareVersion?: string
  /** Token with which an outside AI agent connects to the device. */
  aiToken?: string
  sdcardFreeMB?: number
  sdcardTotalMB?: number
  /** Texts of the server, shown unchanged. */
  autoScreenOffDesc?: string
  autoScreenOffShutdownDesc?: string
  /** "open" if the device shows its role's schedule. */
  scheduleOverviewSwitch?: string
}

export interface NetConnectionInfo {
  /** Empty until the device has reported a state. */
  connectionStatus?: NetworkStatus | ''
  /** Name of the current Wi-Fi. */
  connectionName?: string
  /** Kind of the device, as in `UserToyDevice`. */
  flag?: string
}

type Query =
  | 'queryDeviceBaseInfo'
  | 'queryNetConnectionInfo'
  | 'queryDeviceOnlineStatus'
  | 'getSwitchNet'
  | 'getWifiRecord'

type Command =
  'updateScreenOff' | 'formatSdCard' | 'switchNet' | 'openWifi' | 'saveWifi' | 'closeWifi' | 'deleteWifi'

const PATH = '/api/dcc/dcc/device'

/** The server's relay to the user's devices: badges that are online are reached through it alone. */
export const DccDeviceApi = {
  query: <Data = unknown>(query: Query, serialNumber: string, fields: object = {}) =>
    ApiClient.query<Data>(`${PATH}/${query}`, { serialNumber, bizCode: 'badge', ...fields }),

  mutate: <Data = unknown>(command: Command, serialNumber: string, fields: object = {}) =>
    ApiClient.mutate<Data>(`${PATH}/${command}`, { serialNumber, bizCode: 'badge', ...fields }),

  /** Whether the server reaches the device. */
  async isOnline(serialNumber: string): Promise<boolean> {
    const { data } = await DccDeviceApi.query<{ deviceStatus?: string }>(
      'queryDeviceOnlineStatus',
      serialNumber,
    )
    return data?.deviceStatus === 'online' || data?.deviceStatus === 'ready'
  },

  /** Returns the serial number of the badge with this MAC address. */
  async serialOf(macId: string): Promise<string> {
    const { data } = await DccDeviceApi.query<DeviceBaseInfo>('queryDeviceBaseInfo', macId, {
      source: 'ESP32',
    })
    if (!data?.serialNumber) throw new Error('获取设备信息失败')
    return data.serialNumber
  },

  /** The setting whether a device shows its role's schedule. */
  scheduleOverview: (serial: () => Promise<string>): SettingStore<boolean> => ({
    save: async scheduleOverview =>
      ApiClient.mutate('/api/dcc/updateScheduleOverview', {
        serialNumber: await serial(),
        scheduleOverview,
        bizCode: 'badge',
      }),
    async isSaved(isShown) {
      const params = { withConfig: true }
      const { data } = await DccDeviceApi.query<DeviceBaseInfo>('queryDeviceBaseInfo', await serial(), params)
      return (data?.scheduleOverviewSwitch === 'open') === isShown
    },
  }),

  /** Returns the current network and all stored ones. Rejects on failure. */
  async netInfo(serialNumber: string) {
    const path = '/api/dcc/dcc/device/netInfo'
    const { data } = await ApiClient.query<{ ssid?: string; ssids?: string[] }>(path, { serialNumber })
    return data ?? {}
  },

  /** Returns the address of the picture for a device's first binding. Empty if there is none, or after a failure. */
  async firstBindPicture(toySn: string): Promise<string> {
    if (!toySn) return ''
    try {
      const path = '/api/badge/userToy/queryToyFirstBindConfig'
      const { data } = await ApiClient.query<{ popUpPrompt?: unknown; popUpPromptUrl?: string }>(path, {
        toySn,
      })
      return data?.popUpPrompt === true ? (data.popUpPromptUrl ?? '') : ''
    } catch (error) {
      log.warn('no word about the first day', { error })
      return ''
    }
  },
}
