import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { Latest } from '../../../core/Latest'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { clipboard } from '../../../native/clipboard'
import type { Screens } from '../../../navigation/Screens'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { toast, toastError } from '../../../services/Toast'
import { Watch } from '../../../services/Watch'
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

/** Follows one withdrawal until the money has arrived, or won't. */
export class WithdrawDetailVM {
  readonly #withdrawNo: string
  /** WeChat has just taken the phone's screen, and the network may pause: nobody needs to hear of that. */
  readonly #isFromWechat: boolean
  readonly #question = new Latest()
  readonly #watch = new Watch({ every: 3 * SECOND })
  detail?: WithdrawDetail = undefined
  method: Method = 'wechat'
  isLoading = false
  isRefreshing = false

  constructor({ withdrawNo, fromWechatTransfer }: Screens['WithdrawDetailPage']) {
    this.#withdrawNo = withdrawNo ?? ''
    this.#isFromWechat = fromWechatTransfer === true
    makeAutoObservable(this, { detail: observableRef }, { autoBind: true })
  }

  get isInProgress() {
    return IN_PROGRESS.includes(Number(this.detail?.status))
  }

  /** Nothing can be told, not even that there is such a withdrawal. */
  get isUnknown() {
    return !this.detail && !this.#isFromWechat
  }

  start() {
    if (this.#withdrawNo) {
      this.isLoading = true
      background(this.#load(true), 'load the withdrawal')
    }
    return () => {
      this.#watch.end()
      this.#question.cancel()
    }
  }

  async refresh(): Promise<void> {
    if (!this.#withdrawNo) return
    this.isRefreshing = true
    await this.#load(true)
  }

  async copyNumber(): Promise<void> {
    if (!this.detail?.withdrawNo) return
    await clipboard.setText(this.detail.withdrawNo)
    toast(t('accountInfo.toast.copied'))
  }

  async #load(isLoud: boolean) {
    let mayChange = true
    try {
      const isNews = await this.#question.run(
        signal =>
          ApiClient.doPostRequest<WithdrawDetail>(
            '/api/withdraw/detail',
            { withdrawNo: this.#withdrawNo },
            undefined,
            signal,
          ),
        ({ data = {} }) => {
          this.detail = data
          this.method = methodOfChannel(data.payChannel) ?? this.method
        },
      )
      if (!isNews) return false
      mayChange = this.isInProgress
    } catch (error) {
      const isExpected = this.#isFromWechat && !this.detail && error instanceof NoAnswer
      if (isLoud && !isExpected) toastError(error)
      mayChange = error instanceof NoAnswer
    }
    runInAction(() => {
      this.isLoading = false
      this.isRefreshing = false
    })
    if (mayChange) this.#watch.until('withdrawal', async () => !(await this.#load(false)))
    return mayChange
  }
}
