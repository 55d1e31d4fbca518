import { makeAutoObservable } from 'mobx'
import { ScreenAlert } from '../../components/dialogs/ScreenAlert'
import { MarketConfig } from '../../config/MarketConfig'
import { background } from '../../core/background'
import { t } from '../../i18n/KeyedI18n'
import { Router } from '../../navigation/Router'
import { type ConvertConfig, fetchRules } from '../../services/income/ingotConvert'
import { type IngotSummary, ingotSummary } from '../../services/income/ingotSummary'
import { reloadOnReturn } from '../../services/keepLoaded'
import { PagedList } from '../../services/lists/PagedList'
import { ServerRecord } from '../../services/lists/ServerRecord'
import { WechatPayBridge } from '../../services/recharge/WechatPayBridge'
import { ApiClient } from '../../services/requests/ApiClient'
import { reuseSignedUrls } from '../../services/values/signedUrls'
import { centsOf, gotoWithdrawal } from './ingotAccount'

/** A role made by the user, with its income. */
export interface CreatorRoleIncome {
  id?: number
  avatar?: string
  nickname?: string
  /** In yuan in China, elsewhere in ingots. */
  totalIngotIncome?: number
  usageCnt?: number
}

interface CloneVoiceStatistics {
  totalCount?: number
  doingCount?: number
  successCount?: number
}

/** Page size that covers all roles of a user. */
const ALL = 999

export class CreatorCenterVM {
  readonly isGlobal = MarketConfig.isGlobal
  readonly alert = new ScreenAlert('CreatorCenterPage')
  readonly #income = new ServerRecord(() =>
    Promise.all([ingotSummary(), this.isGlobal ? fetchRules() : undefined]),
  )
  readonly #voices = new ServerRecord(
    async () => (await ApiClient.query<CloneVoiceStatistics>('/api/badge/cloneVoice/statistics')).data ?? {},
    { isQuiet: true, isOnce: true },
  )
  readonly roles: PagedList<CreatorRoleIncome & { key: string }> = new PagedList({
    fetchPage: async () => {
      // Refreshing the roles reloads the whole page.
      for (const { isLoading, load } of [this.#income, this.#voices]) if (!isLoading) void load()
      const { data } = await ApiClient.query<{ resultList?: CreatorRoleIncome[] }>(
        '/api/badge/role/detail/page',
        { pageNum: 1, pageSize: ALL },
      )
      const roles = (data?.resultList ?? []).map((role, index) => ({
        ...role,
        key: String(role.id ?? index),
      }))
      return reuseSignedUrls(roles, this.roles.rows)
    },
    keyOf: ({ key }) => key,
    size: Infinity,
  })

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get summary(): IngotSummary | undefined {
    return this.#income.value?.[0]
  }

  get convertConfig(): ConvertConfig | undefined {
    return this.#income.value?.[1]
  }

  get voices() {
    return this.#voices.value
  }

  // In cents in China (100 ingots are one yuan), elsewhere in ingots. Undefined until the server has answered.

  get earned() {
    return this.summary && (this.summary.totalAddStock ?? 0)
  }

  get available() {
    const { summary, convertConfig } = this
    if (!summary) return undefined
    if (!this.isGlobal) return centsOf(summary.withdrawableAmount)
    return Number(convertConfig ? convertConfig.availableIngot : summary.withdrawableAmount) || 0
  }

  get isWithdrawSupported(): boolean {
    return this.isGlobal
      ? !this.#income.isOutdated && this.convertConfig?.enabled === true
      : WechatPayBridge.isMerchantTransferSupported()
  }

  start() {
    const ends = [
      this.#income.start(),
      this.#voices.start(),
      this.roles.start(),
      reloadOnReturn(this.roles.revalidate),
    ]
    return () => {
      for (const end of ends) end()
    }
  }

  reappeared() {
    background(this.roles.load(), 'load the roles')
  }

  onIngot() {
    Router.gotoPage('MyYuanbaoPage')
  }

  onWithdrawPress() {
    if (this.isGlobal) return Router.gotoPage('IngotConvertPage')
    const reason = t('creatorCenter.text.please_complete_real_name_authentication')
    background(gotoWithdrawal(this.alert, reason), 'open the withdrawal')
  }

  onMyWorkPress() {
    Router.gotoPage('MyWorkPage')
  }

  onMyVoicePress() {
    Router.gotoPage('MyVoicePage')
  }
}
