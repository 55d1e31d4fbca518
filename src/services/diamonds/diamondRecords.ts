import { MarketConfig } from '../../config/MarketConfig'
import { PAGE_SIZE } from '../lists/PagedList'
import { ApiClient } from '../requests/ApiClient'

/** Diamonds that came or went. */
export interface DiamondRecord {
  /** What for, in the server's words. */
  remark?: string
  /** UTC, in whole seconds. */
  acceptTime?: string
  /** 1: diamonds were added. Anything else: they were spent. */
  type?: number
  diamondCnt?: number
}

/** The newest first; pages count from 1. */
export async function askForDiamondRecords(page: number, timeout?: number): Promise<DiamondRecord[]> {
  const { data } = await ApiClient.doPostRequest<{ resultList?: DiamondRecord[] }>(
    '/api/badge/diamond/detail/page',
    {
      pageNum: page,
      pageSize: PAGE_SIZE,
      ...(MarketConfig.isGlobal && { includeIngotConversion: true }),
    },
    timeout,
  )
  return data?.resultList ?? []
}
