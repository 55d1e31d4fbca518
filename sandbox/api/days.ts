import { DAY } from '../../src/core/time'

/** The servers' midnight comes eight hours before the world's. */
const AHEAD = DAY / 3

/** Days as the servers count them, in UTC+8: `2026-01-31`. */
export const day = (time = Date.now()) => new Date(time + AHEAD).toISOString().slice(0, 10)

export const endOfDay = (time = Date.now()) => Math.ceil((time + AHEAD) / DAY) * DAY - AHEAD
