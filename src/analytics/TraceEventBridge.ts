import { trace } from '../native/host/trace'
import { isAndroid } from '../native/platform'

/** Properties of an event. Their values are sent as text; callers convert nested ones to JSON. */
export type EventProperties = Record<string, unknown>

let showLine: ((line: string) => void) | undefined

/** Passes events to the host, and returns this phone's ids for analytics. */
export const TraceEventBridge = {
  triggerTraceEvent(event: string, properties: EventProperties) {
    const texts = Object.fromEntries(
      Object.entries(properties).map(([name, value]) => [name, String(value ?? '')]),
    )
    trace.send(event, texts)
    if (isAndroid) showLine?.(`[ 页面埋点 ] [${event}] :  ${JSON.stringify(texts)}`)
  },
  /** `callback` gets a line for every event; Android only. */
  setAndroidDebugLogCallback(callback: (line: string) => void) {
    showLine = callback
  },
  getBiDeviceId: trace.deviceId,
  getAppChannelSync: trace.channel,
}
