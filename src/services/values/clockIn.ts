const formats = new Map<string, Intl.DateTimeFormat>()

function formatOf(timeZone: string): Intl.DateTimeFormat {
  const known = formats.get(timeZone)
  if (known) return known
  const format = new Intl.DateTimeFormat('en-US', {
    timeZone,
    hourCycle: 'h23',
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
  })
  formats.set(timeZone, format)
  return format
}

/**
 * Returns the wall-clock time in a time zone, to the minute, as the instant at which UTC has the same wall-clock time.
 * NaN for an unknown zone or an invalid time.
 */
export function clockIn(zone: string, at: number): number {
  try {
    const parts = formatOf(zone).formatToParts(at)
    const read = (type: string) => Number(parts.find(part => part.type === type)?.value)
    return Date.UTC(read('year'), read('month') - 1, read('day'), read('hour'), read('minute'))
  } catch {
    return Number.NaN
  }
}
