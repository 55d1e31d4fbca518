import { ApiClient } from '../requests/ApiClient'

/** The ingots earned by the user's roles. */
export interface IngotSummary {
  /** Current balance. */
  totalIngotCnt?: number
  /** In yuan; 100 ingots are one yuan. */
  withdrawableAmount?: number
  /** Totals of all ingots ever received and taken out. */
  totalAddStock?: number
  totalReduceStock?: number
}

export async function ingotSummary(): Promise<IngotSummary> {
  return (await ApiClient.query<IngotSummary>('/api/badge/ingot/show')).data ?? {}
}
