import { makeAutoObservable, runInAction } from 'mobx'
import { LoadingManager } from '../../../components/LoadingManager'
import { extraNumber } from '../../../components/login/extraNumber'
import { background } from '../../../core/background'
import { Latest } from '../../../core/Latest'
import { t } from '../../../i18n/KeyedI18n'
import type { Screens } from '../../../navigation/Screens'
import { askForUser } from '../../../services/account/askForUser'
import { changeContact, proveMobile, sendCode } from '../../../services/account/codes'
import { loadOnline } from '../../../services/onceOnlineAgain'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { toastLoadError } from '../../../services/Toast'

/** Verifies a phone number by a code, to change to it or before the account is deleted. */
export class VerifyVM {
  readonly #sendType: string
  /** Called after a correct code. */
  readonly #proven: () => void
  readonly #work = new Latest()
  readonly countryCode = ServiceManager.getMobileCode() ?? ''
  /** Digits only, without the country's dialling prefix. */
  account = ''
  isCodeSent = false

  constructor({ sendType = '' }: Partial<Screens['VerifyPage']>, proven: () => void) {
    this.#sendType = sendType
    this.#proven = proven
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    if (!this.isDeletion) return this.#work.cancel
    const stop = loadOnline(() => this.account || background(this.fetchUserInfo(), 'load the number'))
    return () => {
      stop()
      this.#work.cancel()
    }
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
    this.account = extraNumber(text, this.countryCode)
  }

  /** Goes back from the code to the number. Returns true if the page itself should close. */
  back(): boolean {
    if (!this.isCodeSent) return true
    this.isCodeSent = false
    return false
  }

  async fetchUserInfo(): Promise<void> {
    await this.#work.run(
      () => askForUser(toastLoadError),
      user => this.changeAccount(String(user?.mobile ?? '')),
    )
  }

  /** Returns true if the server has sent a code. */
  async requestVerifyCode(): Promise<boolean> {
    if (!this.account) return false
    const isSent = await this.#covered(() => sendCode(this.#order))
    if (!isSent) return false
    runInAction(() => (this.isCodeSent = true))
    return true
  }

  /** Returns nothing, so the field keeps a wrong code for correction. */
  async check(code: string): Promise<void> {
    const check = this.#sendType === 'changeMobile' ? changeContact : proveMobile
    if (await this.#covered(() => check({ ...this.#order, code }))) this.#proven()
  }

  get #order() {
    return {
      emailOrMobile: this.countryCode + this.account,
      authType: 'mobile' as const,
      sendType: this.#sendType,
    }
  }

  /** Runs a request under a loading overlay. Undefined if it failed, which shows a toast, or if the page was closed. */
  async #covered<Result>(work: () => Promise<Result>): Promise<Result | undefined> {
    let result: Result | undefined
    await new LoadingManager().attempt(() =>
      this.#work.run(work, value => {
        result = value
      }),
    )
    return result
  }
}
