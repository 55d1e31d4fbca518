import { DAY } from '../../../../core/time'
import { serverNow } from '../../../../services/requests/serverNow'

/** A model that can answer the user. */
export interface ChatModelItem {
  modelId: string
  name: string
  description?: string
  /** The lowest pass that covers it. */
  requiredTier: string
  /** The user's pass covers it. */
  unlimited?: boolean
  diamondPerRound?: number
}

/** A chat pass: for some days the models that it covers cost nothing. */
export interface TierCard {
  tier: string
  /** A higher pass covers more. */
  level?: number | string
  /** Without one it isn't sold. */
  propId?: number | string
  propName?: string
  purchasable?: boolean
  price?: number
  /** What is to be paid now, given the pass that the user holds; below 0 diamonds come back. */
  payAmount?: number
  imageUrl?: string
  validDays?: number
  durationDays?: number
  days?: number
  countdownHours?: number
}

/** What the server says of models and passes. */
export interface ChatModelInfo {
  enabled?: boolean
  models?: ChatModelItem[]
  defaultModelId?: string
  tierCards?: TierCard[]
  currentTier?: string
  currentTierName?: string
  currentTierLevel?: number | string
  currentTierEndDateText?: string
  currentTierEndDate?: string
}

/** The pass that the user holds. */
export interface CurrentTier {
  tier: string
  name: string
  level?: number
  /** Its last day, "YYYY-MM-DD"; empty when nobody knows. */
  endDate: string
}

export type PurchaseKind = 'open' | 'upgrade' | 'current'

/** What buying a pass would bring. */
export interface PurchaseGuide {
  card: TierCard
  kind: PurchaseKind
  /** The names of the models that it covers. */
  models: string[]
}

/** Undefined when the server doesn't say: such a pass can't be compared. */
export const levelOf = (record?: { level?: number | string | null }): number | undefined =>
  record?.level === undefined || record.level === null || record.level === ''
    ? undefined
    : Number(record.level)

/** Passes end with a day of the servers, which count in UTC+8. */
export const serverDay = () => new Date(serverNow() + DAY / 3).toISOString().slice(0, 10)
