import { NativeModules } from 'react-native'
import { isAndroid } from '../platform'

/** Sends events to the analytics server, and knows the ids of this installation. */
export interface Trace {
  send(event: string, properties: Record<string, string>): void
  /** Sets the address for all further events. */
  setServer(url: string): void
  /** Stays the same as long as the app is installed. */
  deviceId(): string
  /** The store from which the app was installed. */
  channel(): string
}

const module = NativeModules.RNTraceEventModule
const { CommonRNModule } = NativeModules

/** Calls a synchronous function of the host. Returns the fallback if it fails or has no result. */
const ask = (method: string, fallback: string): string => {
  try {
    return (isAndroid && module?.[method]?.()) || fallback
  } catch {
    return fallback
  }
}

export const trace: Trace = {
  send: (event, properties) => module?.triggerTraceEvent?.(event, properties),
  setServer: url => CommonRNModule?.setSensorsServerUrl?.(url),
  deviceId: () => ask('getBIDeviceId', module?.bideviceid ?? ''),
  channel: () => (isAndroid ? ask('getAutoPackChannelSync', '') : 'appstore'),
}
