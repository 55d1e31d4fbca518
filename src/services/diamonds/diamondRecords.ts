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

const nameOf = ({ acceptTime, type, diamondCnt }: DiamondRecord) => [acceptTime, type, diamondCnt].join()

const newestRecords = () => askForDiamondRecords(1).catch(() => undefined)

/**
 * Returns a function that tells whether a price was paid since its last call, or since now at the first: perhaps on the
 * user's other phone.
 */
export function payments(): (price: number | undefined) => Promise<boolean> {
  let known = newestRecords()
  return async price => {
    const before = known
    known = newestRecords()
    const [old, records] = await Promise.all([before, known])
    if (!old || !records) return false
    const seen = new Set(old.map(nameOf))
    return records.some(
      record => record.type !== 1 && Number(record.diamondCnt) === price && !seen.has(nameOf(record)),
    )
  }
}
