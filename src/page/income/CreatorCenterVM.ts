import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { ScreenAlert } from '../../components/dialogs/ScreenAlert'
import { MarketConfig } from '../../config/MarketConfig'
import { background } from '../../core/background'
import { Latest } from '../../core/Latest'
import { t } from '../../i18n/KeyedI18n'
import { Router } from '../../navigation/Router'
import { askForRules, type ConvertConfig } from '../../services/income/ingotConvert'
import { type IngotSummary, ingotSummary } from '../../services/income/ingotSummary'
import { PagedList } from '../../services/lists/PagedList'
import { onceOnlineAgain } from '../../services/onceOnlineAgain'
import { onReturn } from '../../services/onReturn'
import { WechatPayBridge } from '../../services/recharge/WechatPayBridge'
import { ApiClient } from '../../services/requests/ApiClient'
import { toastLoadError } from '../../services/Toast'
import { keepAddresses } from '../../services/values/signedAnew'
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
  readonly #summary = new Latest()
  readonly #statistics = new Latest()
  /** The newest request for the income has succeeded. */
  #isNew = false
  summary?: IngotSummary = undefined
  convertConfig?: ConvertConfig = undefined
  voices?: CloneVoiceStatistics = undefined
  readonly roles: PagedList<CreatorRoleIncome & { key: string }> = new PagedList({
    ask: async () => {
      // Loads the whole page at once. These run separately, so that a failure affects only its own part.
      background(this.fetchIncomeInfo(), 'load the income')
      background(this.fetchVoiceStatistics(), 'count the voices')
      const { data } = await ApiClient.doPostRequest<{ resultList?: CreatorRoleIncome[] }>(
        '/api/badge/role/detail/page',
        { pageNum: 1, pageSize: ALL },
      )
      const roles = (data?.resultList ?? []).map((role, index) => ({
        ...role,
        key: String(role.id ?? index),
      }))
      return keepAddresses(roles, this.roles.rows)
    },
    keyOf: ({ key }) => key,
    size: Infinity,
  })

  constructor() {
    makeAutoObservable(
      this,
      { summary: observableRef, convertConfig: observableRef, voices: observableRef },
      { autoBind: true },
    )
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
      ? this.convertConfig?.enabled === true
      : WechatPayBridge.isMerchantTransferSupported()
  }

  start() {
    background(this.roles.load(), 'load the roles')
    const stop = onceOnlineAgain(() => {
      if (!this.#isNew) background(this.fetchIncomeInfo(), 'load the income')
      if (!this.voices) background(this.fetchVoiceStatistics(), 'count the voices')
    })
    const stopRenewing = onReturn(this.reappeared)
    return () => {
      stopRenewing()
      stop()
      this.roles.end()
      this.#summary.cancel()
      this.#statistics.cancel()
    }
  }

  reappeared() {
    background(this.roles.load(), 'load the roles')
  }

  async fetchIncomeInfo(): Promise<void> {
    this.#isNew = false
    try {
      await this.#summary.run(
        () => Promise.all([ingotSummary(), this.isGlobal ? askForRules() : undefined]),
        ([summary, config]) => {
          this.summary = summary
          this.convertConfig = config
          this.#isNew = true
        },
      )
    } catch (error) {
      toastLoadError(error)
      // Disables conversion until the rules are loaded again; the amounts stay.
      runInAction(() => (this.convertConfig = { ...this.convertConfig, enabled: false }))
    }
  }

  async fetchVoiceStatistics(): Promise<void> {
    await this.#statistics.run(
      () => ApiClient.doPostRequest<CloneVoiceStatistics>('/api/badge/cloneVoice/statistics'),
      ({ data }) => {
        this.voices = data ?? {}
      },
    )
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
