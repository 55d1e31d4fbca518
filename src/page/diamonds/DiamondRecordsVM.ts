import { MarketConfig } from '../../config/MarketConfig'
import { background } from '../../core/background'
import { type DiamondRecord, fetchDiamondRecords } from '../../services/diamonds/diamondRecords'
import { Wallet } from '../../services/diamonds/Wallet'
import { PagedList } from '../../services/lists/PagedList'
import { type Keyed, withKeys } from '../../services/lists/withKeys'
import { toastLoadError } from '../../services/Toast'

/** The diamond balance and its history. */
export class DiamondRecordsVM {
  readonly records = new PagedList<Keyed<DiamondRecord>>({
    fetchPage: async page => {
      // Pulling to refresh reloads the balance, too.
      if (page === 1) background(Wallet.load().catch(toastLoadError), 'load the balance')
      return withKeys(page, await fetchDiamondRecords(page))
    },
    keyOf: ({ key }) => key,
  })

  start() {
    background(this.records.load(), 'load the records')
    return this.records.end
  }

  /** Outside China the user may have converted ingots into diamonds on another page. */
  reappeared() {
    if (MarketConfig.isGlobal) background(this.records.reloadAll(), 'load the records')
  }
}
