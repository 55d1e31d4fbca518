import dayjs from 'dayjs'
import { KeyedI18n, t } from '../../../i18n/KeyedI18n'
import { LanguageKey } from '../../../i18n/texts/languages'

/** Only these write words after the numbers of a date; the others have their own order and names of months. */
const COUNTING: readonly LanguageKey[] = [LanguageKey.zhCN, LanguageKey.zhTW, LanguageKey.jaJP]

function dateOf(time: dayjs.Dayjs, hasYear: boolean): string {
  const year = hasYear ? ('numeric' as const) : undefined
  if (!COUNTING.includes(KeyedI18n.language))
    return new Intl.DateTimeFormat(KeyedI18n.language, { year, month: 'long', day: 'numeric' }).format(
      time.toDate(),
    )
  const [yearWord, month, day] = [
    t('home.date.year_label'),
    t('home.date.month_label'),
    t('home.date.day_label'),
  ].map(word => `[${word}]`)
  const pattern = hasYear ? 'home.date.format.full' : 'home.date.format.month_day'
  return time.format(t(pattern, { values: { year: yearWord, month, day } }))
}

const daysAgo = (time: dayjs.Dayjs) => dayjs().startOf('day').diff(time.startOf('day'), 'day')

/** Beside a moment of the time line: the hour, or how many days ago it was. */
export function momentTime(value: string | undefined): string {
  const time = dayjs(value)
  if (!value || !time.isValid()) return value ?? ''
  const days = daysAgo(time)
  if (days > 0) return t('home.date.days_ago', { values: { days } })
  // A phone whose clock is slow.
  return days === 0 ? time.format('HH:mm') : `${dateOf(time, false)} ${time.format('HH:mm')}`
}

/** Over what belongs to a day. */
export function momentDay(value: string | undefined): string {
  const time = dayjs(value)
  if (!value || !time.isValid()) return value ?? ''
  const days = daysAgo(time)
  if (days === 0) return t('home.date.today')
  if (days === 1) return t('home.date.yesterday')
  return dateOf(time, time.year() < dayjs().year())
}
