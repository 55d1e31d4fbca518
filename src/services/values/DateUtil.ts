import dayjs from 'dayjs'
import utc from 'dayjs/plugin/utc'
import { locale } from '../../native/locale'

dayjs.extend(utc)

/** The server's UTC time in the phone's time zone. What is no time gives an empty text. */
export function utcToLocal(time: string | undefined, format = 'YYYY-MM-DD HH:mm:ss'): string {
  const moment = dayjs.utc(time || null)
  return moment.isValid() ? moment.local().format(format) : ''
}

/** The instant of the server's UTC time, in milliseconds; NaN for what is no time. */
export const utcInstant = (time: string | undefined): number => dayjs.utc(time || null).valueOf()

type LocalTime = number | string | undefined

/**
 * A time as the phone writes times, in its own language and region: the app's English is American, where day and month
 * are the other way round. Empty without a time.
 */
export const localTimeText = (time: LocalTime): string =>
  time ? new Date(time).toLocaleString(locale.preferredLanguages()[0]) : ''

/** The day alone, otherwise like `localTimeText`. */
export const localDayText = (time: LocalTime): string =>
  time ? new Date(time).toLocaleDateString(locale.preferredLanguages()[0]) : ''
