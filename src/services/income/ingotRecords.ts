import { MarketConfig } from '../../config/MarketConfig'
import { PAGE_SIZE } from '../lists/PagedList'
import { ApiClient } from '../requests/ApiClient'

/** An entry in the history of ingots earned and spent. */
export interface IngotRecord {
  /** 1 for ingots received, anything else for ingots taken out. */
  type?: number
  acceptCnt?: number
  /** UTC. */
  acceptTime?: string
  /** The server's description of the reason. */
  remark?: string
  businessType?: 'INGOT_CONVERT' | 'CASH' | ''
  /** "FAILED_REFUNDED" if it failed and the ingots were returned. */
  businessStatus?: string
  /** 201 for cash. */
  source?: number | string
  orderNo?: string
}

export const isWithdrawal = ({ source, businessType }: IngotRecord): boolean =>
  String(source) === '201' && (!businessType || businessType === 'CASH')

/** Newest first; pages count from 1. */
export async function fetchIngotRecords(page: number): Promise<IngotRecord[]> {
  const { data } = await ApiClient.query<{ resultList?: IngotRecord[] }>('/api/badge/ingot/detail/page', {
    pageNum: page,
    pageSize: PAGE_SIZE,
    ...(MarketConfig.isGlobal && { includeIngotConversion: true }),
  })
  return data?.resultList ?? []
}
