import { MarketConfig } from '../../config/MarketConfig'
import { background } from '../../core/background'
import { askForDiamondRecords, type DiamondRecord } from '../../services/diamonds/diamondRecords'
import { Wallet } from '../../services/diamonds/Wallet'
import { PagedList } from '../../services/lists/PagedList'
import { type Keyed, withKeys } from '../../services/lists/withKeys'
import { toastError } from '../../services/Toast'

/** The balance, and what led to it. */
export class DiamondRecordsVM {
  readonly records = new PagedList<Keyed<DiamondRecord>>({
    ask: async page => {
      // Who pulls the list down wants to know how much there is now.
      if (page === 1) background(Wallet.count().catch(toastError), 'load the balance')
      return withKeys(page, await askForDiamondRecords(page))
    },
    keyOf: ({ key }) => key,
  })

  start() {
    background(this.records.load(), 'load the records')
    return this.records.end
  }

  /** Abroad ingots may have become diamonds meanwhile. */
  reappeared() {
    if (MarketConfig.isGlobal) background(this.records.reloadAll(), 'load the records')
  }
}
