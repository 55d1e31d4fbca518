import dayjs from 'dayjs'
import utc from 'dayjs/plugin/utc'

dayjs.extend(utc)

/** The server's UTC time in the phone's time zone. What is no time gives an empty text. */
export function utcToLocal(time: string | undefined, format = 'YYYY-MM-DD HH:mm:ss'): string {
  const moment = dayjs.utc(time || null)
  return moment.isValid() ? moment.local().format(format) : ''
}

/** The instant of the server's UTC time, in milliseconds; NaN for what is no time. */
export const utcInstant = (time: string | undefined): number => dayjs.utc(time || null).valueOf()
