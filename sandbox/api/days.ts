import { DAY } from '../../src/core/time'

/** Offset of the servers' time zone, UTC+8. */
const AHEAD = DAY / 3

/** Returns today's date, after the days that `POST /sandbox/day` has skipped. */
export const todayOf = ({ daysAhead = 0 }: { daysAhead?: number }) => day(Date.now() + daysAhead * DAY)

/** Returns the date in the servers' time zone, UTC+8, as `2026-01-31`. */
export const day = (time = Date.now()) => new Date(time + AHEAD).toISOString().slice(0, 10)

export const endOfDay = (time = Date.now()) => Math.ceil((time + AHEAD) / DAY) * DAY - AHEAD

/** Returns a time in UTC as `2026-01-31 08:00:00`. */
export const utc = (time: number) => new Date(time).toISOString().slice(0, 19).replace('T', ' ')
