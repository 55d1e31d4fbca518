import { makeAutoObservable } from 'mobx'
import { openAfter } from '../../../components/openAfter'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import type { WechatAuthResult } from '../../../native/payments/wechatPay'
import type { Screens } from '../../../navigation/Screens'
import { LoadingManager } from '../../../services/LoadingManager'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { untilReplicated } from '../../../services/RecentWrite'
import { WechatPayBridge } from '../../../services/recharge/WechatPayBridge'
import { ApiClient } from '../../../services/requests/ApiClient'
import { verifyOnFailure } from '../../../services/requests/verifyOnFailure'
import { toast } from '../../../services/Toast'
import { isMethod, METHODS, type Method, withdrawAccounts } from './methods'

const CANCELLED = -2

/** Chooses the account that receives the money, and binds a WeChat account. */
export class WithdrawMethodVM {
  readonly #onSelect?: Screens['WithdrawMethodPage']['onSelect']
  readonly #close: () => void
  readonly #loading = new LoadingManager()
  /** WeChat owes an answer. A link can bring one that nobody has asked for, with a stranger's account. */
  #isBinding = false
  readonly accounts = new ServerRecord(withdrawAccounts)
  /** The user's choice; undefined until they make one. */
  chosen?: Method

  constructor({ selectedMethod, onSelect }: Screens['WithdrawMethodPage'], close: () => void) {
    // Links carry text instead of a function.
    this.#onSelect = typeof onSelect === 'function' ? onSelect : undefined
    this.#close = close
    this.chosen = isMethod(selectedMethod) ? selectedMethod : undefined
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    const stopListening = WechatPayBridge.onAuth(result => background(this.#hear(result), 'bind WeChat'))
    const stopLoading = this.accounts.start()
    return () => {
      stopListening()
      stopLoading()
      this.#loading.hide()
    }
  }

  reappeared() {
    void this.accounts.load()
  }

  /** Defaults to WeChat if an account is bound. */
  get selected(): Method | undefined {
    return this.chosen ?? this.accounts.value?.known.find(method => method === 'wechat')
  }

  /** Waits for the accounts, so that a WeChat account that is already bound isn't bound again. */
  onWechat(): Promise<void> {
    return openAfter(this.accounts.ensureLoaded, ({ wechat }) =>
      wechat ? this.choose('wechat') : this.bind(),
    )
  }

  choose(method: Method) {
    this.chosen = method
  }

  /** Opens WeChat's authorisation; the result arrives through `onAuth`. */
  async bind(): Promise<void> {
    if ((await WechatPayBridge.isWXAppInstalled()) !== 1)
      return toast(t('withdrawMethod.toast.please_download_wechat_first'))
    await WechatPayBridge.initSDK()
    this.#isBinding = true
    if ((await WechatPayBridge.auth()) === 1) return
    this.#isBinding = false
    toast(t('withdrawMethod.toast.failed_to_activate_wechat_authorization'))
  }

  onConfirm(): Promise<void> {
    return openAfter(this.accounts.ensureLoaded, ({ wechat, hasStripe }) => {
      const { selected } = this
      if (!selected) return toast(t('withdrawMethod.toast.please_select_a_withdrawal_method'))
      if (selected === 'wechat' && !wechat)
        return toast(t('withdrawMethod.toast.please_bind_your_wechat_account'))
      if (selected === 'stripe' && !hasStripe)
        return toast(t('withdrawMethod.toast.please_bind_your_stripe_account'))
      this.#onSelect?.(selected)
      this.#close()
    })
  }

  async #hear({ errCode, code, message }: WechatAuthResult) {
    if (!this.#isBinding) return
    this.#isBinding = false
    if (errCode === CANCELLED) return toast(t('withdrawMethod.toast.user_cancels_authorization'))
    if (errCode !== 0 || !code) return toast(message || '微信授权失败')
    const before = this.accounts.value?.wechat?.nickname
    await this.#loading.attempt(async () => {
      const params = { accountType: METHODS.wechat.type, code }
      await verifyOnFailure(
        ApiClient.mutate('/api/withdraw/bindWithdrawAccount', params),
        async () => (await withdrawAccounts()).wechat?.nickname !== before,
      )
      const isKnown = () => this.accounts.load().then(() => !!this.accounts.value?.wechat)
      // Until the servers know the account, the page would offer to bind it again.
      if (!(await isKnown())) await untilReplicated(isKnown)
      toast(t('withdrawMethod.toast.wechat_binding_successful'))
    })
  }
}
