import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { clipboard } from '../../../native/clipboard'
import type { Screens } from '../../../navigation/Screens'
import { Poller } from '../../../services/Poller'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { toast, toastError, toastLoadError } from '../../../services/Toast'
import { type Method, methodOfChannel } from './methods'

interface WithdrawDetail {
  status?: number
  /** In yuan. */
  applyAmount?: number
  actualAmount?: number
  taxAmount?: number
  feeAmount?: number
  payChannel?: string
  withdrawNo?: string
  /** In UTC. */
  createdTime?: string
  updatedTime?: string
  payTime?: string
}

const IN_PROGRESS = [10, 20, 40, 50]

/** Polls a withdrawal until it has succeeded or failed. */
export class WithdrawDetailVM {
  readonly #withdrawNo: string
  /**
   * Undefined unless the withdrawal was made right before. Then the server may not know it yet, and WeChat may still
   * suspend the network: such errors aren't shown at first.
   */
  readonly #isFromWechat?: boolean
  readonly #poller = new Poller({
    every: 3 * SECOND,
    onNotFound: refusal => {
      if (!this.isUnknown) toastLoadError(refusal)
      this.isMissing = true
    },
  })
  detail?: WithdrawDetail = undefined
  method: Method = 'wechat'
  isMissing = false
  isLoading = false
  isRefreshing = false

  constructor({ withdrawNo, fromWechatTransfer }: Screens['WithdrawDetailPage']) {
    this.#withdrawNo = withdrawNo ?? ''
    this.#isFromWechat = fromWechatTransfer
    makeAutoObservable(this, { detail: observableRef }, { autoBind: true })
  }

  get isInProgress() {
    return IN_PROGRESS.includes(Number(this.detail?.status))
  }

  /** True if the withdrawal couldn't be loaded. Right after it was made only once polling was given up. */
  get isUnknown() {
    return this.#withdrawNo !== '' && !this.detail && (this.isMissing || this.#isFromWechat === undefined)
  }

  start() {
    if (this.#withdrawNo) {
      this.isLoading = true
      background(this.#follow(), 'load the withdrawal')
    }
    // Withdrawals in progress are polled anyway.
    const stopListening = appEvents.on('APP_STATE_CHANGE', state => {
      if (state === 'active' && this.detail && !this.isInProgress)
        background(this.#follow(), 'load the withdrawal')
    })
    return () => {
      stopListening()
      this.#poller.end()
    }
  }

  async refresh(): Promise<void> {
    if (!this.#withdrawNo) return
    this.isRefreshing = true
    await this.#follow(toastError)
  }

  async copyNumber(): Promise<void> {
    if (!this.detail?.withdrawNo) return
    await clipboard.setText(this.detail.withdrawNo)
    toast(t('accountInfo.toast.copied'))
  }

  async #follow(onError = toastLoadError) {
    await this.#poller.poll('withdrawal', this.#ask).catch(error => {
      const isOffline = error instanceof NoAnswer && !this.#isFromWechat
      if (this.detail || this.isUnknown || isOffline) onError(error)
    })
    runInAction(() => {
      this.isLoading = false
      this.isRefreshing = false
    })
  }

  /** Resolves with true once the status is final. */
  #ask = async (signal: AbortSignal): Promise<boolean> => {
    const { data = {} } = await ApiClient.query<WithdrawDetail>(
      '/api/withdraw/detail',
      { withdrawNo: this.#withdrawNo },
      { signal },
    )
    runInAction(() => {
      this.detail = data
      this.method = methodOfChannel(data.payChannel) ?? this.method
    })
    return !this.isInProgress
  }
}
