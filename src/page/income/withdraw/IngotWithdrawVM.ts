import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { ifCertified } from '../../../components/ifCertified'
import { LoadingManager } from '../../../components/LoadingManager'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import {
  isAwaited,
  keepWithdrawal,
  settleOrder,
  type UnclearOrder,
  unclearWithdrawal,
  waitLonger,
} from '../../../services/diamonds/unclearOrders'
import { askForIngotRecords, isWithdrawal } from '../../../services/income/ingotRecords'
import { type IngotSummary, ingotSummary } from '../../../services/income/ingotSummary'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { onReturn } from '../../../services/onReturn'
import { WechatPayBridge } from '../../../services/recharge/WechatPayBridge'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { lookUp } from '../../../services/requests/lookUp'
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

/** All ingots ever taken out. Unlike the balance, this doesn't change when fans pay. */
const takenIn = (summary?: IngotSummary) => Number(summary?.totalReduceStock) || 0

/** Whether an unclear withdrawal has been carried out. */
const isPaid = ({ takenBefore = 0 }: UnclearOrder, summary?: IngotSummary) => takenIn(summary) > takenBefore

/** Resolves with what the lost response of a withdrawal that has been carried out must have said. */
async function lostResult(): Promise<WithdrawApplyResult> {
  const newest = await askForIngotRecords(1, 5 * SECOND).catch(() => undefined)
  return { withdrawNo: newest?.find(isWithdrawal)?.orderNo, actionCode: 'WITHDRAW_CREATED' }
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
  readonly #balance = new ServerRecord(ingotSummary)
  readonly #config = new ServerRecord(
    async () => (await ApiClient.doPostRequest<WithdrawConfig>('/api/withdraw/config')).data ?? {},
  )
  readonly #accounts = new ServerRecord(async signal => {
    const accounts = await withdrawAccounts()
    if (!signal.aborted) this.#choose(accounts)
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
  /** A request without a response, perhaps of an earlier page, while it may still be carried out. */
  unclear?: UnclearOrder = undefined

  constructor() {
    makeAutoObservable(this, { preview: observableRef, unclear: observableRef }, { autoBind: true })
  }

  /** False as soon as the balance shows that the unclear request has been carried out. */
  get isUnconfirmed() {
    const { value, isUnknown } = this.#balance
    return this.unclear !== undefined && !isUnknown && !isPaid(this.unclear, value)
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

  get canWithdraw() {
    return centsIn(this.amount) > 0
  }

  start() {
    for (const record of this.#records) this.#life.own(record.start())
    this.#life.own(this.#loading.hide)
    this.#lookBack()
    this.#life.own(onReturn(() => this.#lookBack()))
    return this.#life.end
  }

  reappeared() {
    for (const { load } of this.#records) void load()
    const cents = this.#waitingForStripe
    this.#waitingForStripe = 0
    if (cents) background(this.#apply('stripe', cents, false), 'withdraw by Stripe')
    else this.#lookBack()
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
    await this.#covered(async () => {
      if (!(await this.#accounts.known())) return
      if (!this.method) return this.#askForMethod()
      if (await this.#isInTheWay()) return
      const { data } = await ApiClient.doPostRequest<WithdrawPreview>(
        '/api/withdraw/preview',
        amountsOf(cents),
      )
      runInAction(() => (this.preview = { ...data, cents }))
    })
  }

  /** Warns of an earlier withdrawal only as long as it may still be carried out. */
  #lookBack() {
    // A withdrawal in flight reports its outcome itself.
    if (this.#loading.isLoading()) return
    const look = async () => {
      const earlier = await unclearWithdrawal()
      this.#setUnclear(earlier && isAwaited(earlier) ? earlier : undefined)
    }
    background(look(), 'look for an unclear withdrawal')
  }

  /** Tells the user of an earlier withdrawal that may still be carried out, or has been without their knowing. */
  async #isInTheWay(): Promise<boolean> {
    const earlier = await unclearWithdrawal()
    if (!earlier) return false
    const hasCome = isPaid(earlier, await ingotSummary())
    if (!hasCome && isAwaited(earlier)) {
      toastLong(t('common.text.order_unconfirmed'))
      return true
    }
    await settleOrder(earlier)
    this.#setUnclear(undefined)
    if (!hasCome) return false
    toastLong(t('common.text.order_arrived'))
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
    await this.#covered(async () => {
      const order = await keepWithdrawal(takenIn(await ingotSummary()))
      let result: WithdrawApplyResult | undefined
      try {
        const { data = {} } = await ApiClient.doPostRequest<WithdrawApplyResult>('/api/withdraw/apply', {
          payChannel: METHODS[method].channel,
          ...amountsOf(cents),
        })
        result = data
      } catch (error) {
        if (!(error instanceof NoAnswer)) {
          await settleOrder(order)
          throw error
        }
        await waitLonger(order)
        const look = async () => isPaid(order, await ingotSummary())
        if (await lookUp(error, look).catch(() => false)) result = await lostResult()
        // A server error may carry a message.
        if (!result && error.isExplained) toastError(error)
      }
      if (!result) {
        this.#clear()
        this.#setUnclear(order)
        return void this.#balance.renew()
      }
      // After the page has closed the order stays stored, so that the next press can report its outcome.
      if (!this.#life.isEnded) await settleOrder(order)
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

  #setUnclear(order: UnclearOrder | undefined) {
    runInAction(() => (this.unclear = order))
  }

  /** Runs one request at a time. The blocking spinner may appear only after a second press. */
  async #covered(work: () => Promise<void>) {
    if (this.#loading.isLoading()) return
    await this.#loading.attempt(() =>
      work().catch(error => {
        // The server may have refused because the page shows an old balance, account or limit.
        for (const { renew } of this.#records) void renew()
        throw error
      }),
    )
  }

  #choose(accounts: Accounts) {
    runInAction(() => {
      this.method ??= accounts.known.find(method => method !== 'alipay')
      if (this.method && !canReceive(accounts, this.method)) this.method = undefined
    })
  }
}

const canReceive = ({ wechat, hasStripe }: Accounts, method: Method) =>
  method === 'wechat' ? wechat !== undefined : method === 'alipay' || hasStripe
