import { makeAutoObservable, runInAction } from 'mobx'
import { extraNumber } from '../../../components/login/extraNumber'
import { LatestTask } from '../../../core/LatestTask'
import { t } from '../../../i18n/KeyedI18n'
import type { Screens } from '../../../navigation/Screens'
import { changeContact, proveMobile, sendCode } from '../../../services/account/codes'
import { userRecord } from '../../../services/account/fetchUser'
import { LoadingManager } from '../../../services/LoadingManager'
import { ServiceManager } from '../../../services/requests/ServiceManager'

/** Verifies a phone number by a code, to change to it or before the account is deleted. */
export class VerifyVM {
  readonly #sendType: string
  /** Called after a correct code. */
  readonly #proven: () => void
  readonly #work = new LatestTask()
  /** Loaded only before a deletion. */
  readonly #user = userRecord()
  readonly countryCode = ServiceManager.getMobileCode() ?? ''
  /** A new number, as `account` has it. */
  typed = ''
  /** The number to which a code was sent last. */
  sentTo = ''

  constructor({ sendType = '' }: Partial<Screens['VerifyPage']>, proven: () => void) {
    this.#sendType = sendType
    this.#proven = proven
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    if (!this.isDeletion) return this.#work.cancel
    const stop = this.#user.start()
    return () => {
      stop()
      this.#work.cancel()
    }
  }

  get isDeletion() {
    return this.#sendType === 'delUser'
  }

  /** Without the country's dialling prefix. Another phone may change the user's own number meanwhile. */
  get account() {
    return this.isDeletion
      ? extraNumber(String(this.#user.value?.mobile ?? ''), this.countryCode)
      : this.typed
  }

  get isCodeSent() {
    return this.sentTo !== '' && this.sentTo === this.account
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
    this.typed = extraNumber(text, this.countryCode)
  }

  /** Goes back from the code to the number. Returns true if the page itself should close. */
  back(): boolean {
    if (!this.isCodeSent) return true
    this.sentTo = ''
    return false
  }

  /** Returns true if the server has sent a code. */
  async requestVerifyCode(): Promise<boolean> {
    const { account } = this
    if (!account) return false
    const isSent = await this.#attempt(() => sendCode(this.#order))
    if (!isSent) return false
    runInAction(() => (this.sentTo = account))
    return true
  }

  /** Returns nothing, so the field keeps a wrong code for correction. */
  async check(code: string): Promise<void> {
    const check = this.#sendType === 'changeMobile' ? changeContact : proveMobile
    if (await this.#attempt(() => check({ ...this.#order, code }))) this.#proven()
  }

  get #order() {
    return {
      emailOrMobile: this.countryCode + this.account,
      authType: 'mobile' as const,
      sendType: this.#sendType,
    }
  }

  /** Runs a request under a loading overlay. Undefined if it failed, which shows a toast, or if the page was closed. */
  async #attempt<Result>(work: () => Promise<Result>): Promise<Result | undefined> {
    let result: Result | undefined
    await new LoadingManager().attempt(async () => {
      try {
        await this.#work.run(work, value => {
          result = value
        })
      } catch (error) {
        // Perhaps the number isn't the user's any more.
        if (this.isDeletion) void this.#user.revalidate()
        throw error
      }
    })
    return result
  }
}
