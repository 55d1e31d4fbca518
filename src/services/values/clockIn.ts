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

/** What clocks in a time zone show then, to the minute, as the instant at which UTC shows it. NaN for no zone or time. */
export function clockIn(zone: string, at: number): number {
  try {
    const parts = formatOf(zone).formatToParts(at)
    const read = (type: string) => Number(parts.find(part => part.type === type)?.value)
    return Date.UTC(read('year'), read('month') - 1, read('day'), read('hour'), read('minute'))
  } catch {
    return Number.NaN
  }
}
