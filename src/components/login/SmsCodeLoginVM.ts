import { makeAutoObservable, runInAction } from 'mobx'
import { SendType } from '../../config/Constants'
import { LatestTask } from '../../core/LatestTask'
import { Scope } from '../../core/Scope'
import { t } from '../../i18n/KeyedI18n'
import { checkCode, isCodeLost, sendCode } from '../../services/account/codes'
import type { LoginResult } from '../../services/account/LoginCoordinator'
import { typedInviteCode } from '../../services/campaigns/InviteCode'
import { LoadingManager } from '../../services/LoadingManager'
import { isRefusal } from '../../services/requests/ApiResponse'
import { ResponseCode } from '../../services/requests/ResponseCode'
import { toast, toastError } from '../../services/Toast'
import { extraNumber } from './extraNumber'
import { type LoginHost, phoneOf } from './LoginHost'
import type { SentCode } from './SentCode'

/**
 * Milliseconds: after a response faster than FLASH the loading overlay stays for LINGER more, because it would flash.
 */
const FLASH = 400
const LINGER = 500

interface SmsCodeLoginProps extends LoginHost {
  /** Shown before the number, such as "+86". */
  countryCode: string
}

const bySms = (emailOrMobile: string) => ({
  emailOrMobile,
  authType: 'mobile' as const,
  sendType: SendType.regOrLogin,
})

/** Signs in with a phone number and a code sent by text message. Unknown numbers are registered. */
export class SmsCodeLoginVM {
  /** Updated by the view: `toySn` may become known while the sheet is open. */
  props: SmsCodeLoginProps
  readonly #request = new LatestTask()
  #isOver = false
  /** Number to which the last code was sent. */
  #verifiedMobile = ''
  /** Settles when all requests for a code have. */
  #sending: Promise<unknown> = Promise.resolve()

  /** Without the country's prefix. */
  account = ''
  inviteCode = ''
  isPrivacyAgree = false
  showPrivacyModal = false
  isCodeSent = false
  sentAt = 0

  constructor(props: SmsCodeLoginProps) {
    this.props = props
    if (props.sentCode) {
      const { account, inviteCode, sentAt } = props.sentCode
      this.isCodeSent = true
      this.account = account
      this.inviteCode = inviteCode
      this.sentAt = sentAt
      this.#verifiedMobile = props.countryCode + account
    }
    makeAutoObservable(this, { props: false }, { autoBind: true })
  }

  /** Undefined unless a code is awaited. */
  get sentCode(): SentCode | undefined {
    const { isCodeSent, account, inviteCode, sentAt } = this
    return isCodeSent ? { account, inviteCode, sentAt } : undefined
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

  /** Resolves with true if the user can enter a code: a new one, or the last one if that is still valid. */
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
        this.sentAt = Date.now()
        return true
      },
    )
    this.#sending = Promise.allSettled([this.#sending, sending])
    return (await sending) === true
  }

  /** Resolves with false if the code has to be entered again. */
  async requestLogin(code: string): Promise<boolean> {
    const { toySn, onLoginSuccess } = this.props
    // A code request may be in flight; its result decides for which number the code is.
    await this.#sending
    if (!this.isCodeSent) return false
    const inviteCode = this.inviteCode || undefined
    const fields = { ...bySms(this.#verifiedMobile), code, ...phoneOf(this.props), inviteCode }
    const login = await this.#ask(
      signal => checkCode<LoginResult>(fields, signal),
      ({ answer, error }) => {
        if (answer?.token) return answer
        // Offers a new code at once.
        if (isCodeLost(error)) this.sentAt = 0
        if (error) toastError(error, '未知异常，请稍后重试')
        else toast('登录失败，请重试')
      },
    )
    if (login) onLoginSuccess(login, { toySn })
    return login !== undefined
  }

  /** Returns to the number page and ignores responses for the old number. */
  changeNumber() {
    this.#request.cancel()
    this.#verifiedMobile = ''
    this.isCodeSent = false
  }

  /** Call when the sheet closes: ignores all responses from now on, so that nothing changes during the animation. */
  dispose() {
    this.#isOver = true
    this.#request.cancel()
  }

  /**
   * Runs one request at a time under a loading overlay. Resolves with the result of `settle`, or undefined if the
   * request was cancelled.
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
