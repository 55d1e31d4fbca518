import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { ifCertified } from '../../../components/ifCertified'
import { background } from '../../../core/background'
import { LatestTask } from '../../../core/LatestTask'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import { ingotSummary } from '../../../services/income/ingotSummary'
import {
  keepWithdrawal,
  recordOfWithdrawal,
  unconfirmedWithdrawal,
  type Withdrawal,
  withdrawals,
} from '../../../services/income/withdrawals'
import { LoadingManager } from '../../../services/LoadingManager'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { MAX_REPLICATION_LAG, mayBeStale } from '../../../services/RecentWrite'
import { WechatPayBridge } from '../../../services/recharge/WechatPayBridge'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { checkOutcome } from '../../../services/requests/checkOutcome'
import { isAwaited } from '../../../services/saved/UnconfirmedOrders'
import { toast, toastError, toastLong } from '../../../services/Toast'
import { centsOf } from '../ingotAccount'
import { centsIn, plainAmount, typedAmount } from './amountText'
import { type Accounts, isMethod, METHODS, type Method, withdrawAccounts } from './methods'

interface WithdrawConfig {
  /** In yuan. */
  wechatMinAmount?: number
  wechatMaxAmount?: number
  dailyWithdrawLimit?: number
}

/** In yuan, except `ingotAmount`. */
export interface WithdrawPreview {
  ingotAmount?: number
  withdrawAmount?: number
  taxAmount?: number
  feeAmount?: number
  actualAmount?: number
}

interface WithdrawApplyResult {
  withdrawNo?: string
  /** Parameters for WeChat's own confirmation page. */
  packageInfo?: string
  /** Set for Stripe only. */
  actionCode?: 'WITHDRAW_CREATED' | 'STRIPE_ACCOUNT_ONBOARDING_REQUIRED'
  accountLinkUrl?: string
}

/** Resolves with what the lost response of a withdrawal must have said; undefined if it hasn't been carried out. */
async function lostResult(order: Withdrawal): Promise<WithdrawApplyResult | undefined> {
  const record = await recordOfWithdrawal(order)
  return record && { withdrawNo: record.orderNo, actionCode: 'WITHDRAW_CREATED' }
}

/** Whether an earlier withdrawal, perhaps of another page, may still be carried out. */
async function isOneAwaited(): Promise<boolean> {
  const earlier = await unconfirmedWithdrawal()
  if (!earlier || !isAwaited(earlier)) return false
  return !(await recordOfWithdrawal(earlier).catch(() => undefined))
}

/** One ingot is worth one cent. */
const amountsOf = (cents: number) => ({ ingotAmount: cents, withdrawAmount: cents / 100 })

/**
 * Withdraws ingots as cash: amount, preview of the costs, confirmation. After a request without a response, which may
 * have been carried out, the next withdrawal waits until its outcome is known, also on another page or after a restart.
 */
export class IngotWithdrawVM {
  readonly #life = new Scope()
  readonly #loading = new LoadingManager()
  readonly #earlier = new LatestTask()
  readonly #balance = new ServerRecord(() => {
    background(this.#lookForEarlier(), 'look for an earlier withdrawal')
    return ingotSummary()
  })
  readonly #config = new ServerRecord(
    async () => (await ApiClient.query<WithdrawConfig>('/api/withdraw/config')).data ?? {},
  )
  readonly #accounts = new ServerRecord(async signal => {
    const askedAt = Date.now()
    const accounts = await withdrawAccounts()
    if (!signal.aborted) this.#choose(accounts, mayBeStale(askedAt))
    return accounts
  })
  readonly #records = [this.#balance, this.#accounts, this.#config]
  /**
   * Cents to withdraw through Stripe once the user has opened an account there. Requested once, when the user returns.
   */
  #waitingForStripe = 0
  method?: Method
  amount = ''
  /** The costs that the user has to confirm, and the cents requested. */
  preview?: WithdrawPreview & { cents: number } = undefined
  /** A request got no response, and may still be carried out. */
  isUnconfirmed = false

  constructor() {
    makeAutoObservable(this, { preview: observableRef }, { autoBind: true })
  }

  /** The bound account, which is chosen by itself, isn't known yet. */
  get isMethodPending() {
    return this.#accounts.isPending
  }

  get config(): WithdrawConfig {
    return this.#config.value ?? {}
  }

  // Undefined until the server has answered.

  get ingots() {
    return this.#balance.value && (Number(this.#balance.value.totalIngotCnt) || 0)
  }

  get availableCents() {
    return this.#balance.value && centsOf(this.#balance.value.withdrawableAmount)
  }

  #lookForEarlier() {
    // A withdrawal in flight reports its outcome itself.
    const isQuiet = () => !this.#loading.isLoading()
    return this.#earlier.run(isOneAwaited, this.#setUnconfirmed, isQuiet)
  }

  get canWithdraw() {
    return centsIn(this.amount) > 0
  }

  start() {
    for (const record of this.#records) this.#life.own(record.start())
    this.#life.own(this.#earlier.cancel)
    this.#life.own(this.#loading.hide)
    return this.#life.end
  }

  reappeared() {
    for (const { load } of this.#records) void load()
    const cents = this.#waitingForStripe
    this.#waitingForStripe = 0
    if (cents) background(this.#apply('stripe', cents, false), 'withdraw by Stripe')
  }

  onAmountChange(text: string) {
    this.amount = typedAmount(text, this.availableCents) ?? this.amount
  }

  onWithdrawAllPress() {
    if (this.availableCents !== undefined) this.amount = plainAmount(this.availableCents)
  }

  onMethodPress() {
    Router.gotoPage('WithdrawMethodPage', {
      selectedMethod: this.method ?? '',
      onSelect: method =>
        runInAction(() => {
          if (isMethod(method)) this.method = method
        }),
    })
  }

  onAuthPress(): Promise<void> {
    return ifCertified(
      () => toast(t('yuanbaoWithdraw.toast.you_have_completed_real_name')),
      () => Router.gotoPage('IdentifyPage'),
    )
  }

  async onWithdrawPress(): Promise<void> {
    if (!this.canWithdraw) return toast(t('yuanbaoWithdraw.placeholder.please_enter_the_withdrawal_amount'))
    await ifCertified(
      () => this.#askWhatItCosts(),
      () => {
        toast(t('yuanbaoWithdraw.toast.please_complete_real_name_authentication'))
        Router.gotoPage('IdentifyPage')
      },
    )
  }

  async #askWhatItCosts() {
    const cents = centsIn(this.amount)
    await this.#attempt(async () => {
      if (!(await this.#accounts.ensureLoaded())) return
      if (!this.method) return this.#askForMethod()
      if (await this.#isInTheWay()) return
      const { data } = await ApiClient.query<WithdrawPreview>('/api/withdraw/preview', amountsOf(cents))
      runInAction(() => (this.preview = { ...data, cents }))
    })
  }

  /** Tells the user of an earlier withdrawal that may still be carried out, or has been without their knowing. */
  async #isInTheWay(): Promise<boolean> {
    const earlier = await unconfirmedWithdrawal()
    if (!earlier) return false
    let hasCome: boolean
    try {
      hasCome = (await recordOfWithdrawal(earlier)) !== undefined
    } catch (error) {
      if (isAwaited(earlier)) throw error
      // It is over, and the balance tells how it went.
      return false
    }
    if (!hasCome && isAwaited(earlier)) {
      toastLong(t('common.text.order_unconfirmed'))
      return true
    }
    await withdrawals.remove(earlier)
    this.#setUnconfirmed(false)
    if (!hasCome) return false
    toastLong(t('yuanbaoWithdraw.toast.made_before'))
    void this.#balance.load()
    return true
  }

  onCloseConfirmModal() {
    this.preview = undefined
  }

  async onConfirmWithdraw(): Promise<void> {
    if (!this.preview) return
    // The account may have been unbound meanwhile.
    if (!this.method) return this.#askForMethod()
    // The confirmed amount, even if the input has changed since.
    await this.#apply(this.method, this.preview.cents, true)
  }

  #askForMethod = () => toast(t('yuanbaoWithdraw.text.please_select_a_withdrawal_method'))

  async #apply(method: Method, cents: number, mayOpenAccount: boolean) {
    await this.#attempt(async () => {
      const order = await keepWithdrawal(cents)
      if (this.#life.isEnded) return withdrawals.remove(order)
      let result: WithdrawApplyResult | undefined
      try {
        const { data = {} } = await ApiClient.mutate<WithdrawApplyResult>('/api/withdraw/apply', {
          payChannel: METHODS[method].channel,
          ...amountsOf(cents),
        })
        result = data
      } catch (error) {
        if (!(error instanceof NoAnswer)) {
          await withdrawals.remove(order)
          throw error
        }
        await withdrawals.waitLonger(order)
        result = await checkOutcome(error, () => lostResult(order)).catch(() => undefined)
        // A server error may carry a message.
        if (!result && error.isExplained) toastError(error)
      }
      if (!result) {
        this.#clear()
        this.#setUnconfirmed(true)
        return void this.#balance.revalidate()
      }
      // After the page has closed the order stays stored, so that the next press can report its outcome.
      if (!this.#life.isEnded) await withdrawals.remove(order)
      if (method === 'stripe') this.#followStripe(result, cents, mayOpenAccount)
      else this.#finish(method, result)
    })
  }

  #followStripe(data: WithdrawApplyResult, cents: number, mayOpenAccount: boolean) {
    const { actionCode, accountLinkUrl: url } = data
    if (actionCode === 'WITHDRAW_CREATED') return this.#finish('stripe', data)
    if (actionCode !== 'STRIPE_ACCOUNT_ONBOARDING_REQUIRED')
      return toast(t('yuanbaoWithdraw.toast.withdrawal_application_failed_please_try'))
    if (!mayOpenAccount || !url) return toast(t('yuanbaoWithdraw.toast.the_withdrawal_account_opening_is'))
    this.#waitingForStripe = cents
    this.onCloseConfirmModal()
    Router.gotoPage('WebPage', {
      url,
      title: t('yuanbaoWithdraw.title.withdrawal_account_opened'),
      showCloseButton: true,
    })
  }

  #finish(method: Method, { withdrawNo = '', packageInfo }: WithdrawApplyResult) {
    this.#clear()
    const isWechat = method === 'wechat'
    if (isWechat && packageInfo)
      background(WechatPayBridge.merchantTransfer({ query: packageInfo }), 'hand the transfer to WeChat')
    if (!this.#life.isEnded)
      Router.gotoPage('WithdrawDetailPage', { withdrawNo, fromWechatTransfer: isWechat })
  }

  #clear() {
    runInAction(() => {
      this.preview = undefined
      this.amount = ''
    })
  }

  #setUnconfirmed = (isUnconfirmed: boolean) => {
    runInAction(() => (this.isUnconfirmed = isUnconfirmed))
  }

  /** Runs one request at a time. The blocking spinner may appear only after a second press. */
  async #attempt(work: () => Promise<void>) {
    if (this.#loading.isLoading()) return
    await this.#loading.attempt(() =>
      work().catch(error => {
        // The server may have refused because the page shows an old balance, account or limit.
        for (const { revalidate } of this.#records) void revalidate()
        throw error
      }),
    )
  }

  /** @param isOld a server that is behind may not know the account that was just bound and chosen */
  #choose(accounts: Accounts, isOld: boolean) {
    runInAction(() => {
      this.method ??= accounts.known.find(method => method !== 'alipay')
      if (!this.method || canReceive(accounts, this.method)) return
      if (isOld) this.#life.after(MAX_REPLICATION_LAG, () => void this.#accounts.revalidate())
      else this.method = undefined
    })
  }
}

const canReceive = ({ wechat, hasStripe }: Accounts, method: Method) =>
  method === 'wechat' ? wechat !== undefined : method === 'alipay' || hasStripe
