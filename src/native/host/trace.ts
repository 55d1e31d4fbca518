import { NativeModules } from 'react-native'
import { isAndroid } from '../platform'

/** Delivers events to the analytics server, and knows this phone's ids. */
export interface Trace {
  send(event: string, properties: Record<string, string>): void
  /** Where events go from now on. */
  setServer(url: string): void
  /** Stays the same as long as the app is installed. */
  deviceId(): string
  /** Which store the app came from. */
  channel(): string
}

const module = NativeModules.RNTraceEventModule
const { CommonRNModule } = NativeModules

/** The host answers at once, or fails: then the fallback counts. */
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
