import dayjs from 'dayjs'
import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { MarketConfig } from '../../../config/MarketConfig'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { LatestTask, type Wait } from '../../../core/LatestTask'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { announce } from '../../../native/announce'
import { clipboard } from '../../../native/clipboard'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import {
  type ConvertDetail,
  type ConvertIntent,
  closeIntent,
  convertApi,
  currentOwner,
  isFinal,
  isIntent,
  isRefused,
  isUnknownConversion,
  loadIntent,
  reasonOf,
} from '../../../services/income/ingotConvert'
import { Poller } from '../../../services/Poller'
import { toast } from '../../../services/Toast'
import { returnTo } from '../ingotAccount'
import { outcomeOf } from './outcome'

/** Number of requests each time the screen appears; afterwards the user refreshes by hand. */
const MAX_REQUESTS = 8

/** `unknown`: the server hasn't answered yet. `refused`: the server didn't accept the request. */
export type ConversionState = 'unknown' | 'open' | 'credited' | 'refunded' | 'refused'

const timeText = (time: number | string | undefined) => {
  const moment = dayjs(time || null)
  return moment.isValid() ? moment.format('YYYY-MM-DD HH:mm:ss') : '—'
}

/** Polls one conversion until it ends. Repeats the request if the server never received it. */
export class IngotConvertDetailVM {
  readonly #owner = currentOwner()
  readonly #orderNo?: string
  readonly #intent?: ConvertIntent
  readonly #question = new LatestTask()
  readonly #poller = new Poller({ every: 4 * SECOND })
  #asked = 0
  #isVisible = false
  /** Opened right after the request, not from the history. */
  readonly isResult: boolean
  detail: ConvertDetail = {}
  message = MarketConfig.isGlobal ? '' : t('ingotConvert.text.conversion_is_currently_unavailable')
  isRefused = false

  constructor({ orderNo, intent, result, initialDetail }: Screens['IngotConvertDetailPage']) {
    this.#orderNo = orderNo
    // Links can carry only text.
    this.#intent = isIntent(intent) ? intent : undefined
    this.isResult = result === true
    if (typeof initialDetail === 'object') this.detail = initialDetail
    makeAutoObservable(this, { detail: observableRef }, { autoBind: true })
  }

  get isBusy() {
    return this.#question.isRunning
  }

  get state(): ConversionState {
    if (this.isRefused) return 'refused'
    const { orderNo, status } = this.detail
    if (!orderNo) return 'unknown'
    if (status === 'SUCCESS') return 'credited'
    return isFinal(status) ? 'refunded' : 'open'
  }

  get isOpen() {
    return this.state === 'open' || this.state === 'unknown'
  }

  get createdTime() {
    return timeText(this.detail.createdTime)
  }

  get completedTime() {
    return this.isOpen
      ? t('ingotConvertDetail.text.awaiting_confirmation')
      : timeText(this.detail.completedTime)
  }

  start() {
    const stopListening = appEvents.on(
      'APP_STATE_CHANGE',
      state => state === 'active' && this.#isVisible && this.appeared(),
    )
    return () => {
      stopListening()
      this.#poller.end()
      this.#question.cancel()
    }
  }

  appeared() {
    this.#isVisible = true
    this.#asked = 0
    this.#follow()
  }

  disappeared() {
    this.#isVisible = false
    this.#poller.stop('conversion')
  }

  onMainButton() {
    if (this.isBusy || !this.#isCurrent()) return
    if (this.isOpen) this.#follow()
    else returnTo(this.state === 'credited' ? 'MyYuanbaoPage' : 'IngotConvertPage')
  }

  viewDetails() {
    const { detail } = this
    Router.gotoPage('IngotConvertDetailPage', {
      orderNo: detail.orderNo,
      intent: this.#intent,
      initialDetail: detail,
    })
  }

  async copyOrderNo() {
    await clipboard.setText(String(this.detail.orderNo))
    toast(t('roleDetail.toast.copy_success'))
  }

  #follow() {
    let isLoud = true
    const ask = async () => {
      await this.#ask(isLoud)
      isLoud = false
      return !this.isOpen || ++this.#asked >= MAX_REQUESTS
    }
    background(this.#poller.poll('conversion', ask), 'ask for the conversion')
  }

  async #ask(isLoud: boolean) {
    if (this.isBusy || this.isRefused || !this.#isCurrent()) return
    try {
      await this.#question.run(
        (_signal, wait) => this.#read(wait),
        () => {},
        this.#isCurrent,
      )
    } catch (failure) {
      // A final outcome can't change: the message would contradict it.
      if (this.isOpen || this.isRefused) this.#tell(this.#reasonOf(failure), isLoud)
    }
  }

  /** A conversion from the history may have ended long ago: before it has loaded, it isn't called unconfirmed. */
  #reasonOf = (failure: unknown) =>
    this.isResult || this.state !== 'unknown' ? reasonOf(failure) : reasonOf(failure, '加载失败，请重试')

  #tell(message: string, isLoud: boolean) {
    runInAction(() => (this.message = message))
    if (!isLoud) return
    // In the state `unknown` the page itself shows the message.
    if (this.state === 'unknown') announce(message)
    else toast(message)
  }

  async #read(wait: Wait) {
    const intent = this.#intent ?? (await wait(loadIntent(this.#owner)))
    const orderNo = this.#orderNo
    let answer = await wait(
      outcomeOf(convertApi.detail(orderNo ? { orderNo } : { requestNo: intent?.requestNo })),
    )
    if (!answer.isDone) {
      if (!intent || !isUnknownConversion(answer.failure)) throw answer.failure
      // The server never received the request: sends the same one again.
      answer = await wait(outcomeOf(convertApi.apply(intent)))
    }
    if (!answer.isDone) {
      if (isRefused(answer.failure)) {
        await wait(closeIntent(this.#owner, intent?.requestNo))
        runInAction(() => (this.isRefused = true))
      }
      throw answer.failure
    }
    const { value } = answer
    runInAction(() => {
      this.detail = value
      this.message = ''
    })
    if (isFinal(value.status)) await wait(closeIntent(this.#owner, value.requestNo))
  }

  #isCurrent = () => MarketConfig.isGlobal && currentOwner() === this.#owner
}
