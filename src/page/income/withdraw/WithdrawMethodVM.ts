import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { LoadingManager } from '../../../components/LoadingManager'
import { background } from '../../../core/background'
import { Latest } from '../../../core/Latest'
import { t } from '../../../i18n/KeyedI18n'
import type { WechatAuthResult } from '../../../native/payments/wechatPay'
import type { Screens } from '../../../navigation/Screens'
import { WechatPayBridge } from '../../../services/recharge/WechatPayBridge'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toast, toastError } from '../../../services/Toast'
import { type Accounts, isMethod, METHODS, type Method, withdrawAccounts } from './methods'

const CANCELLED = -2

/** Which account gets the cash; WeChat's is bound here. */
export class WithdrawMethodVM {
  readonly #onSelect?: Screens['WithdrawMethodPage']['onSelect']
  readonly #close: () => void
  readonly #loading = new LoadingManager()
  readonly #accounts = new Latest()
  accounts: Accounts = { hasStripe: false, known: [] }
  selected?: Method

  constructor({ selectedMethod, onSelect }: Screens['WithdrawMethodPage'], close: () => void) {
    // A link brings a text in its place.
    this.#onSelect = typeof onSelect === 'function' ? onSelect : undefined
    this.#close = close
    this.selected = isMethod(selectedMethod) ? selectedMethod : undefined
    makeAutoObservable(this, { accounts: observableRef }, { autoBind: true })
  }

  start() {
    const stopListening = WechatPayBridge.onAuth(result => background(this.#hear(result), 'bind WeChat'))
    return () => {
      stopListening()
      this.#accounts.cancel()
      this.#loading.hide()
    }
  }

  async fetchAccounts(): Promise<void> {
    try {
      await this.#accounts.run(withdrawAccounts, accounts => {
        this.accounts = accounts
        this.selected ??= accounts.known.find(method => method === 'wechat')
      })
    } catch (error) {
      toastError(error)
    }
  }

  async onWechat(): Promise<void> {
    if (this.accounts.wechat) this.selected = 'wechat'
    else await this.bind()
  }

  /** The answer comes from WeChat, whenever it likes. */
  async bind(): Promise<void> {
    if ((await WechatPayBridge.isWXAppInstalled()) !== 1)
      return toast(t('withdrawMethod.toast.please_download_wechat_first'))
    if ((await WechatPayBridge.auth()) !== 1)
      toast(t('withdrawMethod.toast.failed_to_activate_wechat_authorization'))
  }

  onConfirm() {
    const { selected, accounts } = this
    if (!selected) return toast(t('withdrawMethod.toast.please_select_a_withdrawal_method'))
    if (selected === 'wechat' && !accounts.wechat)
      return toast(t('withdrawMethod.toast.please_bind_your_wechat_account'))
    if (selected === 'stripe' && !accounts.hasStripe)
      return toast(t('withdrawMethod.toast.please_bind_your_stripe_account'))
    this.#onSelect?.(selected)
    this.#close()
  }

  async #hear({ errCode, code, message }: WechatAuthResult) {
    if (errCode === CANCELLED) return toast(t('withdrawMethod.toast.user_cancels_authorization'))
    if (errCode !== 0 || !code) return toast(message || '微信授权失败')
    await this.#loading.attempt(async () => {
      await ApiClient.doPostRequest('/api/withdraw/bindWithdrawAccount', {
        accountType: METHODS.wechat.type,
        code,
      })
      toast(t('withdrawMethod.toast.wechat_binding_successful'))
      runInAction(() => {
        this.selected ??= 'wechat'
      })
      await this.fetchAccounts()
    })
  }
}
