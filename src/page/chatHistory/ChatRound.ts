import dayjs, { type Dayjs } from 'dayjs'
import utc from 'dayjs/plugin/utc'
import { t } from '../../i18n/KeyedI18n'
import type { ChatRound } from '../../services/chat/ChatRound'

dayjs.extend(utc)

/** Returns the paid photo of a round; undefined for a round of text. */
export const offeredPhoto = ({ outputContentType, outputPhoto }: ChatRound) =>
  Number(outputContentType) === 3 && outputPhoto?.photoId ? outputPhoto : undefined

/** Rounds further apart than this, in minutes, get a time label of their own. */
const PAUSE = 30
/** Smaller timestamps are in seconds, larger ones in milliseconds. */
const SECONDS_END = 1e12

function timeOf({ createTime }: ChatRound): Dayjs | undefined {
  if (!createTime) return
  const number = String(createTime).trim() ? Number(createTime) : Number.NaN
  const time = Number.isNaN(number)
    ? dayjs.utc(createTime).local()
    : dayjs(number < SECONDS_END ? number * 1000 : number)
  return time.isValid() ? time : undefined
}

/** Returns the time above a round after a long pause, and above the oldest round; otherwise an empty text. */
export function timeLabel(round: ChatRound, before: ChatRound | undefined): string {
  const time = timeOf(round)
  if (!time) return ''
  const last = before && timeOf(before)
  if (last && time.diff(last, 'minute') <= PAUSE) return ''
  const now = dayjs()
  if (time.isSame(now, 'day')) return time.format('HH:mm')
  if (time.isSame(now.subtract(1, 'day'), 'day')) return `${t('home.date.yesterday')} ${time.format('HH:mm')}`
  return time.format(time.isSame(now, 'year') ? 'MM-DD HH:mm' : 'YYYY-MM-DD HH:mm')
}
