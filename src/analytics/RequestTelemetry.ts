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
const TITLES: ReadonlyMap<string, string> = new Map()

const wholeNumber = (value: number) => (Number.isFinite(value) && value >= 0 ? Math.floor(value) : 0)

/** Only known paths, plain codes and whole durations leave the phone. */
export function sanitizeRequestTelemetry(statistics: RequestStatistics, titles = TITLES) {
  const path = statistics.urlpath.split('?')[0]!
  const code = String(statistics.code)
  const urltitle = titles.get(path)
  return {
    urlpath: urltitle === undefined ? 'unmapped' : path,
    code: /^-?\d{1,6}$/.test(code) ? code : '-',
    timeInterval: wholeNumber(statistics.timeInterval),
    responseTime: wholeNumber(statistics.responseTime),
    ...(statistics.netInvalid && { netInvalid: true, netConnected: false }),
    ...(urltitle && { urltitle }),
  }
}

export const RequestTelemetry = {
  /** The request layer calls it once for every request, whatever came of it. */
  report: (statistics: RequestStatistics) =>
    EventTracker.customEventWithNode('request', sanitizeRequestTelemetry(statistics)),
}
