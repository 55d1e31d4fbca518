import { makeAutoObservable, runInAction } from 'mobx'
import { SendType } from '../../config/Constants'
import { Latest } from '../../core/Latest'
import { Scope } from '../../core/Scope'
import { t } from '../../i18n/KeyedI18n'
import { checkCode, sendCode } from '../../services/account/codes'
import type { LoginResult } from '../../services/account/LoginCoordinator'
import { typedInviteCode } from '../../services/campaigns/InviteCode'
import { isRefusal } from '../../services/requests/ApiResponse'
import { ResponseCode } from '../../services/requests/ResponseCode'
import { toast, toastError } from '../../services/Toast'
import { LoadingManager } from '../LoadingManager'
import { extraNumber } from './extraNumber'
import { type LoginHost, phoneOf } from './LoginHost'

/** A reply that is as fast as this would make the overlay flash; it stays a little longer then. */
const FLASH = 400
const LINGER = 500

interface SmsCodeLoginProps extends LoginHost {
  /** "+86": stands before the number. */
  countryCode: string
}

const bySms = (emailOrMobile: string) => ({
  emailOrMobile,
  authType: 'mobile' as const,
  sendType: SendType.regOrLogin,
})

/** Signing in with a phone number: a code by text message, and the number has an account. */
export class SmsCodeLoginVM {
  /** Renewed by the view: the phone may get to know its own device while the sheet is open. */
  props: SmsCodeLoginProps
  readonly #request = new Latest()
  #isOver = false
  /** Where the last code went. */
  #verifiedMobile = ''
  /** Another code is being asked for; settles with it. */
  #sending: Promise<unknown> = Promise.resolve()

  /** The number's digits. */
  account = ''
  inviteCode = ''
  isPrivacyAgree = false
  showPrivacyModal = false
  isCodeSent = false

  constructor(props: SmsCodeLoginProps) {
    this.props = props
    makeAutoObservable(this, { props: false }, { autoBind: true })
  }

  get submitDisable() {
    return this.account === ''
  }

  changeAccount(text: string) {
    this.account = extraNumber(text, this.props.countryCode)
  }

  changeInviteCode(text: string) {
    this.inviteCode = typedInviteCode(text)
  }

  changeAgreement(isAgreed: boolean) {
    this.isPrivacyAgree = isAgreed
  }

  submit() {
    if (this.isPrivacyAgree) return this.requestVerifyCode()
    this.showPrivacyModal = true
  }

  closePrivacy() {
    this.showPrivacyModal = false
  }

  agreeAndContinue() {
    this.closePrivacy()
    this.isPrivacyAgree = true
    return this.requestVerifyCode()
  }

  /** True when there is a code to be typed: a new one, or the last one that is still good. */
  async requestVerifyCode(): Promise<boolean> {
    const mobile = this.props.countryCode + this.account
    const order = bySms(mobile)
    const sending = this.#ask(
      signal => sendCode(order, signal),
      ({ error }) => {
        const isStillValid = isRefusal(error, ResponseCode.SMS_HIGH_QUANTITY)
        if (isStillValid) toast(t('loginModal.toast.sms_still_valid'))
        else if (error) {
          toastError(error, t('loginModal.toast.send_code_failed'))
          return false
        }
        this.#verifiedMobile = mobile
        this.isCodeSent = true
        return true
      },
    )
    this.#sending = Promise.allSettled([this.#sending, sending])
    return (await sending) === true
  }

  /** False when the code has to be typed again. */
  async requestLogin(code: string): Promise<boolean> {
    const { toySn, onLoginSuccess } = this.props
    // The one before may have come after all, while another was asked for.
    await this.#sending
    if (!this.isCodeSent) return false
    const inviteCode = this.inviteCode || undefined
    const fields = { ...bySms(this.#verifiedMobile), code, ...phoneOf(this.props), inviteCode }
    const login = await this.#ask(
      signal => checkCode<LoginResult>(fields, signal),
      ({ answer, error }) => {
        if (answer?.token) return answer
        if (error) toastError(error, '未知异常，请稍后重试')
        else toast('登录失败，请重试')
      },
    )
    if (login) onLoginSuccess(login, { toySn })
    return login !== undefined
  }

  /** Back to the number; replies about the old one don't count any more. */
  changeNumber() {
    this.#request.cancel()
    this.#verifiedMobile = ''
    this.isCodeSent = false
  }

  /** The sheet leaves as it stands: nothing on it moves any more, and no answer counts. */
  dispose() {
    this.#isOver = true
    this.#request.cancel()
  }

  /**
   * One request at a time, under an overlay that takes every touch. Resolves with what `settle` makes of the answer, or
   * with nothing when nobody waits for it any more.
   */
  async #ask<Answer, Result>(
    question: (signal: AbortSignal) => Promise<Answer>,
    settle: (outcome: { answer?: Answer; error?: unknown }) => Result,
  ): Promise<Result | undefined> {
    if (this.#isOver || this.#request.isRunning) return
    const loading = new LoadingManager()
    const begun = performance.now()
    let result: Result | undefined
    loading.show()
    try {
      await this.#request.run(
        async (signal, wait) => {
          const outcome = await wait(
            question(signal).then(
              answer => ({ answer }),
              (error: unknown) => ({ error }),
            ),
          )
          const settled = runInAction(() => settle(outcome))
          if (performance.now() - begun < FLASH) await wait(new Scope().pause(LINGER))
          return settled
        },
        settled => {
          result = settled
        },
      )
    } finally {
      loading.hide()
    }
    return result
  }
}
