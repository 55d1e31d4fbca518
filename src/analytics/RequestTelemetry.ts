import { EventTracker } from './EventTracker'

export interface RequestStatistics {
  /** As the caller has passed it. */
  urlpath: string
  /** Code of the response; 408 if there was none, and "-100001" if that was because the phone is offline. */
  code: number | string
  /** Milliseconds until the request was settled, and until the response arrived. */
  timeInterval: number
  responseTime: number
  /** The request failed because the phone is offline. */
  netInvalid?: boolean
}

/** Titles of known paths. Every other path is reported as "unmapped". */
const TITLES: Record<string, string> = {}

const wholeNumber = (value: number) => (Number.isFinite(value) && value >= 0 ? Math.floor(value) : 0)

/** Returns what may be sent: known paths, numeric codes and whole durations. */
export function sanitizeRequestTelemetry(statistics: RequestStatistics, titles: Record<string, string>) {
  const path = statistics.urlpath.split('?')[0]!
  const code = String(statistics.code)
  return {
    urlpath: Object.hasOwn(titles, path) ? path : 'unmapped',
    code: /^-?\d{1,6}$/.test(code) ? code : '-',
    timeInterval: wholeNumber(statistics.timeInterval),
    responseTime: wholeNumber(statistics.responseTime),
    ...(statistics.netInvalid === true && { netInvalid: true, netConnected: false }),
  }
}

export const RequestTelemetry = {
  /** Called by the request layer once for every request, successful or not. */
  report(statistics: RequestStatistics) {
    const record = sanitizeRequestTelemetry(statistics, TITLES)
    const urltitle = TITLES[record.urlpath]
    EventTracker.customEventWithNode('request', { ...record, ...(urltitle && { urltitle }) })
  },
}
