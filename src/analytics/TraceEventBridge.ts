import { trace } from '../native/host/trace'
import { isAndroid } from '../native/platform'

/** What an event says; values travel as text, nested ones as JSON text that the caller makes. */
export type EventProperties = Record<string, unknown>

let showLine: ((line: string) => void) | undefined

/** Hands events to the host, and this phone's ids for analytics. */
export const TraceEventBridge = {
  triggerTraceEvent(event: string, properties: EventProperties) {
    const texts = Object.fromEntries(
      Object.entries(properties).map(([name, value]) => [name, String(value ?? '')]),
    )
    trace.send(event, texts)
    if (isAndroid) showLine?.(`[ 页面埋点 ] [${event}] :  ${JSON.stringify(texts)}`)
  },
  /** Gets a line for every event, on Android only. */
  setAndroidDebugLogCallback(callback: (line: string) => void) {
    showLine = callback
  },
  getBiDeviceId: trace.deviceId,
  getAppChannelSync: trace.channel,
}
