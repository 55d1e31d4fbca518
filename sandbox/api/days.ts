import { DAY } from '../../src/core/time'

/** The servers' midnight comes eight hours before the world's. */
const AHEAD = DAY / 3

/** Today, for somebody who has ordered days sooner than the calendar brings them. */
export const todayOf = ({ daysAhead = 0 }: { daysAhead?: number }) => day(Date.now() + daysAhead * DAY)

/** Days as the servers count them, in UTC+8: `2026-01-31`. */
export const day = (time = Date.now()) => new Date(time + AHEAD).toISOString().slice(0, 10)

export const endOfDay = (time = Date.now()) => Math.ceil((time + AHEAD) / DAY) * DAY - AHEAD

/** How the servers write a moment: `2026-01-31 08:00:00`, in UTC. */
export const utc = (time: number) => new Date(time).toISOString().slice(0, 19).replace('T', ' ')
