import { t } from '../i18n/KeyedI18n'
import type { TextKey } from '../i18n/texts'

/** Something that the prop shop sells. */
export interface PropItem {
  /** 1 for a pass that lets people chat without counting. */
  ifInfiniteCount?: number
  imageUrl?: string
  propName?: string
  /** Why one should buy it, in a word or two. */
  propTag?: string
  propDesc?: string
  /** Diamonds. */
  price?: number
  periodUnit?: number
}

const PERIODS: Partial<Record<number, TextKey>> = {
  1: 'propUtil.text.day',
  2: 'propUtil.text.week',
  3: 'propUtil.text.month',
  4: 'propUtil.text.quarter',
  5: 'propUtil.text.year',
}

/** "/month": follows a price. */
export function getPeriodUnitText(periodUnit: number | undefined): string {
  const key = PERIODS[periodUnit ?? 0]
  return key ? t(key) : ''
}
