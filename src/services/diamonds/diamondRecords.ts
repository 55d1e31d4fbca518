import { MarketConfig } from '../../config/MarketConfig'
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

/** A page that holds fewer is the last one. */
export const RECORDS_A_PAGE = 20

/** The newest first; pages count from 1. */
export async function askForDiamondRecords(page: number, timeout?: number): Promise<DiamondRecord[]> {
  const { data } = await ApiClient.doPostRequest<{ resultList?: DiamondRecord[] }>(
    '/api/badge/diamond/detail/page',
    {
      pageNum: page,
      pageSize: RECORDS_A_PAGE,
      ...(MarketConfig.isGlobal && { includeIngotConversion: true }),
    },
    timeout,
  )
  return data?.resultList ?? []
}
