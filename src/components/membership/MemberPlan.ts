import { FitStr } from '../../i18n/SourceTextI18n'

interface PlanBenefit {
  functionIcon: string
  functionName: string
  functionDesc: string
}

/** One way to be a member. */
export interface MemberPlan {
  priceCycleName: string
  /** Shown as they are. */
  price: string | number
  linePrice: string | number
  currencySymbol: string
  /** 1 month, 2 quarter, 3 year. */
  priceCycle: number
  discountLabel?: string
  /** Seconds that an offer goes on; none runs at 0. */
  remainingTime: number
  validAfterPurchase: string
  planFunctionsList?: readonly PlanBenefit[]
}

/** Source texts, translated when they are shown. */
const CYCLES: Record<number, string> = { 1: '月', 2: '季', 3: '年' }

/** "/month". */
export const perCycle = ({ priceCycle }: MemberPlan) => `/${FitStr(CYCLES[priceCycle])}`

export const isOffered = ({ remainingTime }: MemberPlan) => remainingTime > 0
