import dayjs from 'dayjs'
import utc from 'dayjs/plugin/utc'
import { locale } from '../../native/locale'

dayjs.extend(utc)

/** Formats the server's UTC time in the phone's time zone; returns '' if it is invalid. */
export function utcToLocal(time: string | undefined, format = 'YYYY-MM-DD HH:mm:ss'): string {
  const moment = dayjs.utc(time || null)
  return moment.isValid() ? moment.local().format(format) : ''
}

/** Returns the server's UTC time in milliseconds; NaN if it is invalid. */
export const utcInstant = (time: string | undefined): number => dayjs.utc(time || null).valueOf()

type LocalTime = number | string | undefined

/**
 * Formats a time in the phone's language and region, not in the app's: the app's English is American, which swaps day
 * and month. Returns '' without a time.
 */
export const localTimeText = (time: LocalTime): string =>
  time ? new Date(time).toLocaleString(locale.preferredLanguages()[0]) : ''

/** Like `localTimeText`, but only the date. */
export const localDayText = (time: LocalTime): string =>
  time ? new Date(time).toLocaleDateString(locale.preferredLanguages()[0]) : ''
