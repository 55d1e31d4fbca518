import { MarketConfig } from '../../config/MarketConfig'
import { PAGE_SIZE } from '../lists/PagedList'
import { ApiClient } from '../requests/ApiClient'

/** An entry in the history of diamonds received and spent. */
export interface DiamondRecord {
  /** The server's description of the reason. */
  remark?: string
  /** UTC, in whole seconds. */
  acceptTime?: string
  /** 1 for diamonds received, anything else for diamonds spent. */
  type?: number
  diamondCnt?: number
}

/** Newest first; pages count from 1. */
export async function fetchDiamondRecords(page: number, timeout?: number): Promise<DiamondRecord[]> {
  const { data } = await ApiClient.query<{ resultList?: DiamondRecord[] }>(
    '/api/badge/diamond/detail/page',
    { pageNum: page, pageSize: PAGE_SIZE, ...(MarketConfig.isGlobal && { includeIngotConversion: true }) },
    { timeout },
  )
  return data?.resultList ?? []
}
