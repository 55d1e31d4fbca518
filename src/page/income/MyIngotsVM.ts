import { makeAutoObservable } from 'mobx'
import { ScreenAlert } from '../../components/dialogs/ScreenAlert'
import { MarketConfig } from '../../config/MarketConfig'
import { background } from '../../core/background'
import { t } from '../../i18n/KeyedI18n'
import { Router } from '../../navigation/Router'
import { type ConvertConfig, diamondsFor, fetchRules } from '../../services/income/ingotConvert'
import { fetchIngotRecords, type IngotRecord, isWithdrawal } from '../../services/income/ingotRecords'
import { type IngotSummary, ingotSummary } from '../../services/income/ingotSummary'
import { reloadOnReturn } from '../../services/keepLoaded'
import { PagedList } from '../../services/lists/PagedList'
import { ServerRecord } from '../../services/lists/ServerRecord'
import { type Keyed, withKeys } from '../../services/lists/withKeys'
import { WechatPayBridge } from '../../services/recharge/WechatPayBridge'
import { gotoWithdrawal } from './ingotAccount'

/** The ingot balance, its value, and its history. */
export class MyIngotsVM {
  readonly isGlobal = MarketConfig.isGlobal
  readonly alert = new ScreenAlert('MyYuanbaoPage')
  readonly #income = new ServerRecord(() =>
    Promise.all([
      ingotSummary(),
      // If the rules fail to load, only conversion is unavailable.
      this.isGlobal ? fetchRules().catch(() => undefined) : undefined,
    ]),
  )
  readonly records = new PagedList<Keyed<IngotRecord>>({
    fetchPage: async page => {
      // Refreshing the history reloads the balance, too.
      if (page === 1 && !this.#income.isLoading) void this.#income.load()
      return withKeys(page, await fetchIngotRecords(page))
    },
    keyOf: ({ key }) => key,
  })

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  // Undefined until the server has answered.

  get summary(): IngotSummary | undefined {
    return this.#income.value?.[0]
  }

  get convertConfig(): ConvertConfig | undefined {
    return this.#income.value?.[1]
  }

  get convertibleDiamonds() {
    return this.convertConfig && diamondsFor(this.convertConfig.availableIngot, this.convertConfig)
  }

  /** A conversion in progress can be opened even if new ones are disabled. */
  get isWithdrawSupported(): boolean {
    const { enabled, activeOrderNo } = this.convertConfig ?? {}
    return this.isGlobal ? !!enabled || !!activeOrderNo : WechatPayBridge.isMerchantTransferSupported()
  }

  start() {
    const ends = [this.#income.start(), this.records.start(), reloadOnReturn(this.records.revalidate)]
    return () => {
      for (const end of ends) end()
    }
  }

  /** Ingots may have been converted or withdrawn on other pages. */
  reappeared() {
    background(this.records.reloadAll(), 'load the records')
  }

  onWithdrawPress() {
    const { activeOrderNo } = this.convertConfig ?? {}
    const reason = t('myYuanbao.text.please_complete_real_name_authentication')
    if (!this.isGlobal) background(gotoWithdrawal(this.alert, reason), 'open the withdrawal')
    else if (activeOrderNo) Router.gotoPage('IngotConvertDetailPage', { orderNo: activeOrderNo })
    else Router.gotoPage('IngotConvertPage')
  }

  hasDetail(record: IngotRecord): boolean {
    const { orderNo, businessType } = record
    const isConversion = this.isGlobal && businessType === 'INGOT_CONVERT'
    return typeof orderNo === 'string' && orderNo !== '' && (isConversion || isWithdrawal(record))
  }

  onDetailPress({ orderNo = '', businessType }: IngotRecord) {
    if (businessType === 'INGOT_CONVERT') Router.gotoPage('IngotConvertDetailPage', { orderNo })
    else Router.gotoPage('WithdrawDetailPage', { withdrawNo: orderNo })
  }
}
