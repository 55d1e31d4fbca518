import { makeAutoObservable, runInAction } from 'mobx'
import { Latest, type Wait } from '../../core/Latest'
import { Scope } from '../../core/Scope'
import { t } from '../../i18n/KeyedI18n'
import { ApiClient, failureCode } from '../../services/ApiClient'
import type { LoginResult } from '../../services/LoginCoordinator'
import { ResponseCode } from '../../services/ResponseCode'
import { toast, toastError } from '../../services/Toast'
import { LoadingManager } from '../LoadingManager'
import { extraNumber } from './extraNumber'

/** A reply that is as fast as this would make the overlay flash; it stays a little longer then. */
const FLASH = 400
const LINGER = 500

/** What the home screen knows of the phone, and what becomes of a login. */
export interface LoginHost {
  /** The phone's own device, which the server binds to the account. */
  toySn?: string
  /** Whose conversations the account inherits. */
  guestUserId?: number | string | null
  onLoginSuccess: (login: LoginResult, options: { toySn?: string }) => unknown
}

interface SmsCodeLoginProps extends LoginHost {
  /** "+86": stands before the number. */
  countryCode: string
}

/** Signing in with a phone number: a code by text message, and the number has an account. */
export class SmsCodeLoginVM {
  /** Renewed by the view: the phone may get to know its own device while the sheet is open. */
  props: SmsCodeLoginProps
  readonly #request = new Latest()
  /** Where the last code went. */
  #verifiedMobile = ''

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
    this.account = extraNumber(text)
  }

  changeInviteCode(text: string) {
    this.inviteCode = text.trim().toUpperCase()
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
    let isSent = false
    const emailOrMobile = this.props.countryCode + this.account
    await this.#ask(async (signal, wait, linger) => {
      const body = { emailOrMobile, authType: 'mobile', sendType: 'regOrLogin', params_encrypt: true }
      try {
        await wait(ApiClient.doPostRequest('/api/user/sendCode', body, undefined, signal))
        isSent = true
      } catch (error) {
        // Nobody hears of a number that was changed meanwhile.
        await wait(undefined)
        isSent = failureCode(error) === ResponseCode.SMS_HIGH_QUANTITY
        if (isSent) toast(t('loginModal.toast.sms_still_valid'))
        else toastError(error, t('loginModal.toast.send_code_failed'))
      }
      if (isSent) this.#codeWentTo(emailOrMobile)
      await linger()
    })
    return isSent
  }

  /** False when the code has to be typed again. */
  async requestLogin(code: string): Promise<boolean> {
    const { toySn, guestUserId, onLoginSuccess } = this.props
    let login: LoginResult | undefined
    await this.#ask(async (signal, wait, linger) => {
      const body = {
        ...{ emailOrMobile: this.#verifiedMobile, authType: 'mobile', sendType: 'regOrLogin', code },
        ...{
          toySn: toySn || undefined,
          guestUserId: guestUserId ?? undefined,
          inviteCode: this.inviteCode || undefined,
        },
        params_encrypt: true,
      }
      try {
        const { data } = await wait(
          ApiClient.doPostRequest<LoginResult>('/api/user/checkCode', body, undefined, signal),
        )
        await wait(linger())
        if (data?.token) login = data
        else toast('登录失败，请重试')
      } catch (error) {
        await wait(undefined)
        toastError(error, '未知异常，请稍后重试')
      }
    })
    if (login) onLoginSuccess(login, { toySn })
    return login !== undefined
  }

  /** Back to the number; replies about the old one don't count any more. */
  changeNumber() {
    this.#request.cancel()
    this.#verifiedMobile = ''
    this.isCodeSent = false
  }

  dispose() {
    this.#request.cancel()
  }

  #codeWentTo(mobile: string) {
    runInAction(() => {
      this.#verifiedMobile = mobile
      this.isCodeSent = true
    })
  }

  /** One request at a time, under an overlay that takes every touch. */
  async #ask(work: (signal: AbortSignal, wait: Wait, linger: () => Promise<void>) => Promise<void>) {
    if (this.#request.isRunning) return
    const loading = new LoadingManager()
    const begun = performance.now()
    const linger = async () => {
      if (performance.now() - begun < FLASH) await new Scope().pause(LINGER)
    }
    loading.show()
    try {
      await this.#request.run((signal, wait) => work(signal, wait, linger))
    } finally {
      loading.hide()
    }
  }
}
