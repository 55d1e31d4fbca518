import { EventTracker } from './EventTracker'

/** How a request went. */
export interface RequestStatistics {
  /** As the caller gave it. */
  urlpath: string
  /** The reply's code; 408 when none came, "-100001" when none came because the phone is offline. */
  code: number | string
  /** Milliseconds until it was settled, and until the reply arrived. */
  timeInterval: number
  responseTime: number
  /** It failed because the phone is offline. */
  netInvalid?: boolean
}

/** Titles of the paths that analytics tells apart; every other path leaves the phone without its name. */
const TITLES: Record<string, string> = {}

const wholeNumber = (value: number) => (Number.isFinite(value) && value >= 0 ? Math.floor(value) : 0)

/** Only known paths, plain codes and whole durations leave the phone. */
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
  /** The request layer calls it once for every request, whatever came of it. */
  report(statistics: RequestStatistics) {
    const record = sanitizeRequestTelemetry(statistics, TITLES)
    const urltitle = TITLES[record.urlpath]
    EventTracker.customEventWithNode('request', { ...record, ...(urltitle && { urltitle }) })
  },
}
