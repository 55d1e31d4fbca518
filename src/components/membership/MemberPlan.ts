import { FitStr } from '../../i18n/SourceTextI18n'

interface PlanBenefit {
  functionIcon: string
  functionName: string
  functionDesc: string
}

export interface MemberPlan {
  priceCycleName: string
  /** Formatted by the server. */
  price: string | number
  linePrice: string | number
  currencySymbol: string
  /** 1 is a month, 2 a quarter, 3 a year. */
  priceCycle: number
  discountLabel?: string
  /** Seconds until the offer ends; 0 without an offer. */
  remainingTime: number
  validAfterPurchase: string
  planFunctionsList?: readonly PlanBenefit[]
}

/** Source texts, translated when shown. */
const CYCLES: Record<number, string> = { 1: '月', 2: '季', 3: '年' }

/** Returns "/month", for instance. */
export const perCycle = ({ priceCycle }: MemberPlan) => `/${FitStr(CYCLES[priceCycle])}`

export const isOffered = ({ remainingTime }: MemberPlan) => remainingTime > 0
