import type { WifiObstacle } from '../../../config/Constants'
import { isRecord } from '../../../core/isRecord'
import { Base64Decode, Base64Encode } from '../../../services/values/Base64'

// What a badge offers over Bluetooth: one value that tells who it is, and one that takes orders. Each value is the UTF-8
// text of one JSON object. There are no notifications: what became of an order is learnt by reading again, from the
// servers, or not at all.

export const ServiceUUID = '0000B100-0000-1000-8000-00805F9B34FB'
/** Takes a `BleWifiCommand`, with a response. */
export const WriteUUID = '0000B101-0000-1000-8000-00805F9B34FB'
/** Gives the `BleDeviceInfo`. */
export const ReadUUID = '0000B102-0000-1000-8000-00805F9B34FB'

export interface BleDeviceInfo {
  /** The badge's id, as the server's records name it in `macId`. */
  dev: string
  /** "4G" while it is on its mobile network. */
  net?: string
  /** A badge that gives one doesn't want its disconnection to be reported. */
  source?: string
  /** What became of the Wi-Fi that it was given last; older badges don't say. */
  wifi?: 'joining' | 'joined' | WifiObstacle
}

/** Join a Wi-Fi, or go over to the mobile network. */
export type BleWifiCommand = { ssid: string; pwd: string } | { action: 'switch_network' }

export function readDeviceInfo(value: string): BleDeviceInfo {
  const info: unknown = JSON.parse(Base64Decode(value))
  if (!isRecord(info)) throw new Error('The badge told nothing of itself')
  return { ...info, dev: String(info.dev ?? '') }
}

export const writeCommand = (command: BleWifiCommand): string => Base64Encode(JSON.stringify(command))
