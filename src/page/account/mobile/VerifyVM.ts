import { makeAutoObservable, runInAction } from 'mobx'
import { LoadingManager } from '../../../components/LoadingManager'
import { extraNumber } from '../../../components/login/extraNumber'
import { background } from '../../../core/background'
import { Latest } from '../../../core/Latest'
import { t } from '../../../i18n/KeyedI18n'
import type { Screens } from '../../../navigation/Screens'
import { askForUser } from '../../../services/account/askForUser'
import { ApiClient } from '../../../services/requests/ApiClient'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { toastError } from '../../../services/Toast'

/** In China: proves a phone number by a code, to change to it or before the account is deleted. */
export class VerifyVM {
  readonly #sendType: string
  /** The code was right. */
  readonly #proven: () => void
  readonly #work = new Latest()
  readonly countryCode = ServiceManager.getMobileCode() ?? ''
  /** Digits alone, without the prefix. */
  account = ''
  isCodeSent = false

  constructor({ sendType = '' }: Partial<Screens['VerifyPage']>, proven: () => void) {
    this.#sendType = sendType
    this.#proven = proven
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    if (this.isDeletion) background(this.fetchUserInfo(), 'load the number')
    return this.#work.cancel
  }

  get isDeletion() {
    return this.#sendType === 'delUser'
  }

  get title() {
    return t(
      this.isDeletion ? 'common.title.cancellation_application' : 'verify.title.change_mobile_phone_number',
    )
  }

  get desc() {
    return t(
      this.isDeletion
        ? 'verify.text.please_verify_your_identity_first'
        : 'verify.text.after_the_replacement_you_can',
    )
  }

  changeAccount(text: string) {
    this.account = extraNumber(text)
  }

  /** Back to the number; true when that is shown already. */
  back(): boolean {
    if (!this.isCodeSent) return true
    this.isCodeSent = false
    return false
  }

  async fetchUserInfo(): Promise<void> {
    await this.#work.run(
      () => askForUser(),
      user => this.changeAccount(String(user?.mobile ?? '').replace(this.countryCode, '')),
    )
  }

  /** True when a code is on its way. */
  async requestVerifyCode(): Promise<boolean> {
    if (!this.account) return false
    const answer = await this.#covered(() =>
      ApiClient.commonPost<{ success?: boolean }>('/api/user/sendCode', this.#fields),
    )
    if (!answer?.success) return false
    runInAction(() => {
      this.isCodeSent = true
    })
    return true
  }

  /** The digits stay when they were wrong. */
  async check(code: string): Promise<void> {
    try {
      const answer = await this.#covered(() =>
        ApiClient.doPostRequest('/api/user/checkCode', { ...this.#fields, code }),
      )
      if (answer) this.#proven()
    } catch (error) {
      toastError(error)
    }
  }

  get #fields() {
    return {
      emailOrMobile: this.countryCode + this.account,
      authType: 'mobile',
      sendType: this.#sendType,
      params_encrypt: true,
    }
  }

  /** Nothing once the screen has gone. */
  async #covered<Result>(work: () => Promise<Result>): Promise<Result | undefined> {
    const overlay = new LoadingManager()
    overlay.show(true)
    let result: Result | undefined
    try {
      await this.#work.run(work, value => {
        result = value
      })
    } finally {
      overlay.hide()
    }
    return result
  }
}
