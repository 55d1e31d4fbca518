import { MarketConfig } from '../../config/MarketConfig'
import { background } from '../../core/background'
import { Wallet } from '../../services/diamonds/Wallet'
import { PagedList } from '../../services/lists/PagedList'
import { type Keyed, withKeys } from '../../services/lists/withKeys'
import { ApiClient } from '../../services/requests/ApiClient'
import { toastError } from '../../services/Toast'

/** Diamonds that came or went. */
export interface DiamondRecord {
  /** What for, in the server's words. */
  remark?: string
  /** UTC. */
  acceptTime?: string
  /** 1 came; anything else went. */
  type?: number
  diamondCnt?: number
}

/** The balance, and what led to it. */
export class DiamondRecordsVM {
  readonly #isGlobal = MarketConfig.isGlobal
  readonly records = new PagedList<Keyed<DiamondRecord>>({
    ask: async page => {
      // Who pulls the list down wants to know how much there is now.
      if (page === 1) background(Wallet.count().catch(toastError), 'load the balance')
      const { data } = await ApiClient.doPostRequest<{ resultList?: DiamondRecord[] }>(
        '/api/badge/diamond/detail/page',
        { pageNum: page, pageSize: 20, ...(this.#isGlobal && { includeIngotConversion: true }) },
      )
      return withKeys(page, data?.resultList)
    },
    keyOf: ({ key }) => key,
  })

  start() {
    background(this.records.load(), 'load the records')
    return this.records.end
  }

  /** Abroad ingots may have become diamonds meanwhile. */
  reappeared() {
    if (this.#isGlobal) background(this.records.load(), 'load the records')
  }
}
