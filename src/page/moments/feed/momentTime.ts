import dayjs from 'dayjs'
import utc from 'dayjs/plugin/utc'
import { t } from '../../../i18n/KeyedI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import { serverNow } from '../../../services/requests/serverNow'
import { clockIn } from '../../../services/values/clockIn'

dayjs.extend(utc)

/** Dates as the servers have them written, which may change the pattern. */
function dateOf(time: dayjs.Dayjs, pattern: 'full' | 'month_day' | 'month_day_with_time'): string {
  const [year, month, day] = [
    t('home.date.year_label'),
    t('home.date.month_label'),
    t('home.date.day_label'),
  ].map(word => `[${word}]`)
  return time.format(t(`home.date.format.${pattern}`, { values: { year, month, day } }))
}

/** What clocks show where people live, or have chosen to: the servers sort moments into the days of that zone. */
function clockAt(instant: number): dayjs.Dayjs {
  const shown = clockIn(UserCenter.getTimezone(), instant)
  // Some phones don't know every zone.
  return Number.isNaN(shown) ? dayjs(instant).utc(true) : dayjs.utc(shown)
}

/** A text without a zone was written in people's own. */
const read = (text = '') =>
  /(z|[+-]\d\d:?\d\d)$/i.test(text) ? clockAt(dayjs(text).valueOf()) : dayjs.utc(text || null)

const now = () => clockAt(serverNow())
const daysAgo = (time: dayjs.Dayjs) => now().startOf('day').diff(time.startOf('day'), 'day')

/** The day on which all these times are told. */
export const today = (): string => now().format('YYYY-MM-DD')

/** Beside a moment of the time line: the hour, or how many days ago it was. */
export function momentTime(value: string | undefined): string {
  const time = read(value)
  if (!time.isValid()) return value ?? ''
  const days = daysAgo(time)
  if (days > 0) return t('home.date.days_ago', { values: { days } })
  // A phone whose clock is slow.
  return days === 0 ? time.format('HH:mm') : dateOf(time, 'month_day_with_time')
}

/** Over what belongs to a day. */
export function momentDay(value: string | undefined): string {
  const time = read(value)
  if (!time.isValid()) return value ?? ''
  const days = daysAgo(time)
  if (days === 0) return t('home.date.today')
  if (days === 1) return t('home.date.yesterday')
  return dateOf(time, time.year() < now().year() ? 'full' : 'month_day')
}
