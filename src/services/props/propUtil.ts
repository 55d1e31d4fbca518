import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import type { TextKey } from '../../i18n/texts'

/** A prop for sale. */
export interface PropItem {
  propId?: number
  /** One of `PropTypes`. */
  propType?: number
  propName?: string
  propDesc?: string
  imageUrl?: string
  /** In diamonds; sent along with a purchase. */
  price?: number
  /** The regular price, in diamonds, during an offer. */
  marketPrice?: number
  /** 1 to 5: the period that the price covers, see `PERIODS`. */
  periodUnit?: number
  /** A short advertising label. */
  propTag?: string
  /** When the offer ends, see `instantOf`. */
  deadlineTimestamp?: number
  /** For packs for moments: 2 for pictures, 3 for films. */
  plotType?: number
  /** 1 for a pass with unlimited chat turns. */
  ifInfiniteCount?: number
}

const PERIODS: Partial<Record<number, TextKey>> = {
  1: 'propUtil.text.day',
  2: 'propUtil.text.week',
  3: 'propUtil.text.month',
  4: 'propUtil.text.quarter',
  5: 'propUtil.text.year',
}

/** Returns a suffix for a price, such as "/month", or ''. */
export function getPeriodUnitText(periodUnit: number | string | undefined): string {
  const key = PERIODS[Number(periodUnit)]
  return key ? t(key) : ''
}

/** Smaller timestamps are seconds: as seconds this one would lie thirty thousand years ahead. */
const FIRST_MILLISECONDS = 1e12

/** Returns milliseconds from a timestamp in seconds or milliseconds; 0 without one. */
export function instantOf(timestamp: number | undefined): number {
  const time = Number(timestamp) || 0
  return time > 0 && time < FIRST_MILLISECONDS ? time * SECOND : time
}
