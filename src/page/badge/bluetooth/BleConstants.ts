import type { WifiObstacle } from '../../../config/Constants'
import { isRecord } from '../../../core/isRecord'
import { Base64Decode, Base64Encode } from '../../../services/values/Base64'

// The badge's Bluetooth protocol: one characteristic to read, one to write. Each value is one JSON object as UTF-8
// text. There are no notifications: the result of a command is read from the same characteristic, or asked of the
// server.

export const ServiceUUID = '0000B100-0000-1000-8000-00805F9B34FB'
/** Characteristic for a `BleWifiCommand`, written with response. */
export const WriteUUID = '0000B101-0000-1000-8000-00805F9B34FB'
/** Characteristic with the `BleDeviceInfo`. */
export const ReadUUID = '0000B102-0000-1000-8000-00805F9B34FB'

export interface BleDeviceInfo {
  /** MAC address, written exactly as `macId` in the server's records. */
  dev: string
  /** "4G" on the mobile network. */
  net?: string
  /** If set, a lost link isn't reported to the user. */
  source?: string
  /** State of the last join command; older badges don't send it. */
  wifi?: 'joining' | 'joined' | WifiObstacle
}

/** Joins a Wi-Fi, or switches to the mobile network. */
export type BleWifiCommand = { ssid: string; pwd: string } | { action: 'switch_network' }

export function readDeviceInfo(value: string): BleDeviceInfo {
  const info: unknown = JSON.parse(Base64Decode(value))
  if (!isRecord(info)) throw new Error('The badge told nothing of itself')
  return { ...info, dev: String(info.dev ?? '') }
}

export const writeCommand = (command: BleWifiCommand): string => Base64Encode(JSON.stringify(command))
