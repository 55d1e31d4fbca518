import { ApiClient } from '../requests/ApiClient'

/** What the user's roles brought in, as the server keeps it. */
export interface IngotSummary {
  /** Ingots that are there. */
  totalIngotCnt?: number
  /** In yuan: a hundred ingots make one. */
  withdrawableAmount?: number
  /** All ingots that ever came, and all that went. */
  totalAddStock?: number
  totalReduceStock?: number
}

export async function ingotSummary(): Promise<IngotSummary> {
  return (await ApiClient.doPostRequest<IngotSummary>('/api/badge/ingot/show')).data ?? {}
}
