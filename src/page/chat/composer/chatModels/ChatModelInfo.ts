import { DAY } from '../../../../core/time'
import { serverNow } from '../../../../services/requests/serverNow'

/** A language model that can answer as the role. */
export interface ChatModelItem {
  modelId: string
  name: string
  description?: string
  /** The lowest chat pass that includes the model. */
  requiredTier: string
  /** The user's pass includes the model, so it costs nothing. */
  unlimited?: boolean
  diamondPerRound?: number
}

/** A chat pass: the models that it includes cost nothing for some days. */
export interface TierCard {
  tier: string
  /** Higher passes include more models. */
  level?: number | string
  /** Missing if the pass isn't for sale. */
  propId?: number | string
  propName?: string
  purchasable?: boolean
  price?: number
  /** The price for this user, less the value of the current pass; a negative amount is refunded. */
  payAmount?: number
  imageUrl?: string
  validDays?: number
  durationDays?: number
  days?: number
  countdownHours?: number
}

/** The server's answer about chat models and passes. */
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

/** The user's current pass. */
export interface CurrentTier {
  tier: string
  name: string
  level?: number
  /** The last day, "YYYY-MM-DD"; empty if unknown. */
  endDate: string
}

export type PurchaseKind = 'open' | 'upgrade' | 'current'

/** What buying a pass would mean for the user. */
export interface PurchaseGuide {
  card: TierCard
  kind: PurchaseKind
  /** Names of the models that the pass includes. */
  models: string[]
}

/** Undefined if the server sends no level: such a pass can't be compared. */
export const levelOf = (record?: { level?: number | string | null }): number | undefined =>
  record?.level === undefined || record.level === null || record.level === ''
    ? undefined
    : Number(record.level)

/** The current day on the servers (UTC+8), at whose end passes expire. */
export const serverDay = () => new Date(serverNow() + DAY / 3).toISOString().slice(0, 10)
