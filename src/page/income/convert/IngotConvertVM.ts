import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { openIfStillThere } from '../../../components/openAfter'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { LatestTask, type Wait } from '../../../core/LatestTask'
import { t } from '../../../i18n/KeyedI18n'
import { announce } from '../../../native/announce'
import { Router } from '../../../navigation/Router'
import {
  type ConvertConfig,
  type ConvertIntent,
  type ConvertPreview,
  clearIntent,
  convertApi,
  currentOwner,
  diamondsFor,
  isCountable,
  isRefused,
  loadIntent,
  newRequestNo,
  reasonOf,
  saveIntent,
} from '../../../services/income/ingotConvert'
import { keepLoaded } from '../../../services/keepLoaded'
import { errorText, toast } from '../../../services/Toast'
import { outcomeOf } from './outcome'

/** Converts ingots into diamonds: amount, quote, confirmation. Only one conversion can be open at a time. */
export class IngotConvertVM {
  readonly #owner = currentOwner()
  readonly #step = new LatestTask()
  readonly #renewal = new LatestTask()
  config: ConvertConfig = {}
  amount = ''
  /** The conversion rules are loaded. */
  isReady = false
  /** The rules couldn't be loaded. */
  isFailed = false
  /** A refusal suggests that the rules have changed, or that another conversion is open. */
  #isOutdated = false
  /** The quote that the user has to confirm. */
  preview?: ConvertPreview = undefined
  /** The request that was sent, or is about to be. */
  intent?: ConvertIntent = undefined
  message = MarketConfig.isGlobal ? '' : t('ingotConvert.text.conversion_is_currently_unavailable')

  constructor() {
    makeAutoObservable(
      this,
      { config: observableRef, preview: observableRef, intent: observableRef },
      { autoBind: true },
    )
  }

  get isBusy() {
    return this.#step.isRunning
  }

  get isPending() {
    return this.intent !== undefined || !!this.config.activeOrderNo
  }

  get isEditable() {
    return this.isReady && this.config.enabled === true && !this.isBusy && !this.isPending
  }

  get canNext() {
    const { minAmount, maxAmount, availableIngot, remainingCount } = this.config
    const amount = Number(this.amount)
    return (
      this.isEditable &&
      isCountable(this.amount) &&
      amount >= Number(minAmount) &&
      amount <= Number(maxAmount) &&
      amount <= Number(availableIngot) &&
      Number(remainingCount) > 0
    )
  }

  get expectedDiamond() {
    return diamondsFor(this.amount, this.config)
  }

  get inputError() {
    const { amount, config } = this
    if (!this.isReady || !config.enabled || this.isPending) return ''
    if (Number(config.remainingCount) <= 0) return t('ingotConvert.text.daily_conversion_limit_reached')
    if (!amount) return ''
    if (!isCountable(amount)) return t('ingotConvert.text.enter_a_positive_whole_number')
    if (Number(amount) > Number(config.availableIngot || 0))
      return t('ingotConvert.text.insufficient_available_ingots_change_the')
    if (Number(amount) > Number(config.maxAmount))
      return t('ingotConvert.text.amount_exceeds_the_per_conversion')
    if (Number(amount) < Number(config.minAmount)) return t('ingotConvert.text.enter_a_positive_whole_number')
    return ''
  }

  start() {
    const stop = keepLoaded(() => this.#renew(), { isMissing: () => !this.isReady })
    return () => {
      stop()
      this.end()
    }
  }

  end = () => {
    this.#step.cancel()
    this.#renewal.cancel()
  }

  /** An open conversion may have ended meanwhile. */
  reappeared() {
    background(this.refresh(), 'load the rules of conversion')
  }

  refresh() {
    return this.#run(
      wait => {
        this.isReady = false
        this.isFailed = false
        this.message = ''
        this.preview = undefined
        return this.#load(wait)
      },
      failure =>
        runInAction(() => {
          this.isFailed = true
          this.#say(reasonOf(failure, '加载失败，请重试'))
        }),
    )
  }

  /**
   * Reloads the rules while the user can go on: each step of theirs ends it. A quote that they are reading stays. The
   * server refuses what is outdated.
   */
  #renew() {
    if (!this.isReady) return this.refresh()
    if (this.preview || this.isBusy) return
    return this.#renewal.run((_signal, wait) => this.#load(wait), undefined, this.#isCurrent)
  }

  async #load(wait: Wait) {
    const intent = await wait(loadIntent(this.#owner))
    runInAction(() => (this.intent = intent))
    const config = await wait(convertApi.config())
    runInAction(() => {
      this.config = config
      this.isReady = true
      this.message = ''
      if (!config.enabled) this.#say(t('ingotConvert.text.conversion_is_currently_unavailable'))
    })
  }

  changeAmount(text: string) {
    if (!/^\d*$/.test(text)) return
    this.amount = text.replace(/^0+(?=\d)/, '')
    this.preview = undefined
    this.message = ''
  }

  useAll() {
    const available = Math.min(Number(this.config.availableIngot || 0), Number.MAX_SAFE_INTEGER)
    this.changeAmount(String(Math.trunc(available)))
  }

  async next() {
    if (!this.canNext) return
    await this.#run(async wait => {
      this.message = ''
      const preview = await wait(convertApi.preview(this.amount))
      runInAction(() => (this.preview = preview))
    }, this.#tellRefusal)
  }

  cancel() {
    if (!this.isBusy) this.preview = undefined
  }

  async confirm() {
    const { preview } = this
    if (!preview || !this.isEditable) return
    const convert = () =>
      this.#run(
        wait => this.#convert(preview, wait),
        () => this.#complain(t('ingotConvert.text.result_unconfirmed_refresh_to_check')),
      )
    await openIfStillThere(convert, found =>
      Router.gotoPage('IngotConvertDetailPage', { ...found, result: true }),
    )
  }

  continuePending() {
    if (this.isBusy || !this.#isCurrent()) return
    const { intent, config } = this
    Router.gotoPage('IngotConvertDetailPage', { orderNo: config.activeOrderNo, intent, result: true })
  }

  /** Resolves with the parameters of the next screen; undefined if the server refused. */
  async #convert({ quoteToken }: ConvertPreview, wait: Wait) {
    const intent = { requestNo: newRequestNo(), quoteToken }
    // Stored before it is sent, so that the same request can be repeated after a lost response.
    const saved = await wait(outcomeOf(saveIntent(this.#owner, intent)))
    if (!saved.isDone)
      return this.#complain(
        errorText(new Error(t('ingotConvert.toast.unable_to_save_request_try'), { cause: saved.failure })),
      )
    runInAction(() => {
      this.intent = intent
      this.preview = undefined
    })
    const answer = await wait(outcomeOf(convertApi.apply(intent)))
    if (answer.isDone) {
      const { value } = answer
      return { orderNo: value.orderNo, intent, initialDetail: value }
    }
    if (!isRefused(answer.failure)) {
      toast(t('ingotConvert.text.result_unconfirmed_refresh_to_check'))
      return { intent }
    }
    await wait(clearIntent(this.#owner))
    runInAction(() => {
      this.intent = undefined
      this.message = ''
    })
    this.#tellRefusal(answer.failure)
  }

  #tellRefusal = (failure: unknown) => {
    toast(reasonOf(failure, '请求失败，请稍后重试'))
    this.#isOutdated = isRefused(failure)
  }

  #say(message: string) {
    this.message = message
    announce(message)
  }

  #complain = (message: string) => {
    runInAction(() => (this.message = message))
    toast(message)
  }

  #isCurrent = () => MarketConfig.isGlobal && currentOwner() === this.#owner

  /** Runs one step at a time. Ends silently if another user has signed in or the screen has closed. */
  async #run<Found>(work: (wait: Wait) => Promise<Found>, fail: (failure: unknown) => void) {
    if (this.isBusy || !this.#isCurrent()) return
    this.#renewal.cancel()
    let found: Found | undefined
    try {
      await this.#step.run(
        (_signal, wait) => runInAction(() => work(wait)),
        value => {
          found = value
        },
        this.#isCurrent,
      )
    } catch (failure) {
      fail(failure)
    }
    if (this.#isOutdated) {
      this.#isOutdated = false
      background(this.refresh(), 'load the rules of conversion')
    }
    return found
  }
}
