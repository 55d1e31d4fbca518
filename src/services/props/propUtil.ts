import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import type { TextKey } from '../../i18n/texts'

/** Something that the prop shop sells. */
export interface PropItem {
  propId?: number
  /** One of `PropTypes`. */
  propType?: number
  propName?: string
  propDesc?: string
  imageUrl?: string
  /** Diamonds; a purchase names it again. */
  price?: number
  /** What it cost before the offer. */
  marketPrice?: number
  /** 1 to 5: what the price is for. */
  periodUnit?: number
  /** Why one should buy it, in a word or two. */
  propTag?: string
  /** When the offer ends: see `instantOf`. */
  deadlineTimestamp?: number
  /** 2 is a pack of pictures for moments, 3 one of films. */
  plotType?: number
  /** 1 for a pass that lets people chat without counting. */
  ifInfiniteCount?: number
}

const PERIODS: Partial<Record<number, TextKey>> = {
  1: 'propUtil.text.day',
  2: 'propUtil.text.week',
  3: 'propUtil.text.month',
  4: 'propUtil.text.quarter',
  5: 'propUtil.text.year',
}

/** "/month": follows a price. */
export function getPeriodUnitText(periodUnit: number | string | undefined): string {
  const key = PERIODS[Number(periodUnit)]
  return key ? t(key) : ''
}

/** From here on a number can't be seconds: they would lie thirty thousand years ahead. */
const FIRST_MILLISECONDS = 1e12

/** Servers tell an instant in seconds or in milliseconds; 0 when there is none. */
export function instantOf(timestamp: number | undefined): number {
  const time = Number(timestamp) || 0
  return time > 0 && time < FIRST_MILLISECONDS ? time * SECOND : time
}
