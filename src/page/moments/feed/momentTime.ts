import dayjs from 'dayjs'
import utc from 'dayjs/plugin/utc'
import { t } from '../../../i18n/KeyedI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import { serverNow } from '../../../services/requests/serverNow'
import { clockIn } from '../../../services/values/clockIn'

dayjs.extend(utc)

/** Formats a date by a pattern from the texts, which the server can change. */
function dateOf(time: dayjs.Dayjs, pattern: 'full' | 'month_day' | 'month_day_with_time'): string {
  const [year, month, day] = [
    t('home.date.year_label'),
    t('home.date.month_label'),
    t('home.date.day_label'),
  ].map(word => `[${word}]`)
  return time.format(t(`home.date.format.${pattern}`, { values: { year, month, day } }))
}

/** Converts to the user's time zone, in which the server also assigns moments to days. */
function clockAt(instant: number): dayjs.Dayjs {
  const shown = clockIn(UserCenter.getTimezone(), instant)
  // For a zone that the phone doesn't know: the phone's own.
  return Number.isNaN(shown) ? dayjs(instant).utc(true) : dayjs.utc(shown)
}

/** Parses a server time. Without a zone it is in the user's time zone already. */
const read = (text = '') =>
  /(z|[+-]\d\d:?\d\d)$/i.test(text) ? clockAt(dayjs(text).valueOf()) : dayjs.utc(text || null)

const now = () => clockAt(serverNow())
const daysAgo = (time: dayjs.Dayjs) => now().startOf('day').diff(time.startOf('day'), 'day')

/** The day from which relative times are counted. */
export const today = (): string => now().format('YYYY-MM-DD')

/** Label of a moment on the time line: the hour today, otherwise "2 days ago". */
export function momentTime(value: string | undefined): string {
  const time = read(value)
  if (!time.isValid()) return value ?? ''
  const days = daysAgo(time)
  if (days > 0) return t('home.date.days_ago', { values: { days } })
  // Otherwise dated in the future: the phone's clock is behind the server's.
  return days === 0 ? time.format('HH:mm') : dateOf(time, 'month_day_with_time')
}

/** Heading of a day: "today", "yesterday" or the date. */
export function momentDay(value: string | undefined): string {
  const time = read(value)
  if (!time.isValid()) return value ?? ''
  const days = daysAgo(time)
  if (days === 0) return t('home.date.today')
  if (days === 1) return t('home.date.yesterday')
  return dateOf(time, time.year() < now().year() ? 'full' : 'month_day')
}
