import { makeAutoObservable } from 'mobx'
import { ProductAnalytics } from '../../analytics/ProductAnalytics'
import { Latest, type Wait } from '../../core/Latest'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { ApiClient } from '../../services/ApiClient'
import { EmailCaptcha, isCaptchaCancelled } from '../../services/EmailCaptcha'
import { isValidEmail, normalizeEmail } from '../../services/emailAddress'
import type { LoginResult } from '../../services/LoginCoordinator'
import {
  appleAccountApi,
  facebookAccountApi,
  googleAccountApi,
  type ProviderAccounts,
} from '../../services/providerAccounts'
import {
  AppleSignIn,
  FacebookSignIn,
  GoogleSignIn,
  isSignInCancelled,
  type Provider,
  type ProviderCredential,
} from '../../services/providerSignIn'
import { errorWords } from '../../services/Toast'
import { Number_Verify_Code } from './CodeField'
import { Countdown } from './Countdown'
import { extraNumber } from './extraNumber'
import type { LoginHost } from './PhoneLoginVM'

const RESEND_AFTER_SECONDS = 60

export type SignInWay = Provider | 'email'

/** An account of a provider that has no account here yet, on its way to one. */
interface Link {
  provider: Provider
  linkSession: string
  /** The address belongs to somebody, who has to say yes. */
  confirmationToken?: string
}

export interface FlowHost extends LoginHost {
  onClose: () => void
}

type Accounts = Record<
  Provider,
  {
    api: Pick<ProviderAccounts, 'challenge' | 'exchange' | 'sendCode' | 'checkCode' | 'confirmLink'>
    sheet: { signIn(options: { nonce: string }): Promise<ProviderCredential> }
    /** A source text. */
    refused: string
  }
>

const ACCOUNTS: Accounts = {
  apple: { api: appleAccountApi, sheet: AppleSignIn, refused: 'Apple 授权失败，请重试' },
  google: { api: googleAccountApi, sheet: GoogleSignIn, refused: 'Google 授权失败，请重试' },
  facebook: {
    api: facebookAccountApi,
    sheet: FacebookSignIn,
    refused: 'Facebook 授权失败，请重试',
  },
}

/** What a step changes once it went through. */
type Outcome = () => void

/**
 * Signing in outside China: by a code that comes by e-mail, or with an account of Apple or Google. A provider's account
 * that is new here is linked to an e-mail address, and with its owner's word to an account that exists.
 */
export class GlobalLoginFlowVM {
  readonly #host: () => FlowHost
  readonly #accounts: Accounts
  readonly #step = new Latest()
  /** The way that waits for the agreement. */
  #chosen?: SignInWay
  readonly emailCaptcha: EmailCaptcha
  readonly countdown = new Countdown()

  stage: 'login' | 'bindEmail' | 'code' | 'confirmLink' = 'login'
  email = ''
  inviteCode = ''
  /** Where the last code went. */
  sentEmail = ''
  code = ''
  busy = false
  agreed = false
  showPrivacy = false
  showExit = false
  /** Stands under the fields. */
  error = ''
  link: Link | null = null

  constructor(host: () => FlowHost, accounts = ACCOUNTS, emailCaptcha = new EmailCaptcha()) {
    this.#host = host
    this.#accounts = accounts
    this.emailCaptcha = emailCaptcha
    makeAutoObservable(this, { emailCaptcha: false, countdown: false }, { autoBind: true })
  }

  get submitDisabled() {
    return this.busy || !this.email.trim()
  }

  // Fields

  changeEmail(text: string) {
    this.email = text
    this.error = ''
  }

  changeInviteCode(text: string) {
    this.inviteCode = text.trim().toUpperCase()
  }

  changeAgreement(isAgreed: boolean) {
    this.agreed = isAgreed
  }

  changeCode(text: string) {
    if (this.busy) return
    this.code = extraNumber(text).slice(0, Number_Verify_Code)
    this.error = ''
    if (this.code.length === Number_Verify_Code) void this.submitCode()
  }

  // The way in: nobody takes it without the agreement

  choose(way: SignInWay) {
    if (this.busy || (way === 'email' && !this.email.trim())) return
    report('auth_method_selected', way)
    this.#chosen = way
    if (this.agreed) this.#go()
    else this.showPrivacy = true
  }

  agreeAndContinue() {
    this.showPrivacy = false
    this.agreed = true
    this.#go()
  }

  closePrivacy() {
    this.showPrivacy = false
    this.#chosen = undefined
  }

  #go() {
    const way = this.#chosen
    this.#chosen = undefined
    if (!way) return
    report('auth_started', way)
    if (way === 'email') void this.sendCode()
    else void this.#authorize(way)
  }

  // Steps

  /** To sign in with the address, or to link it. */
  async sendCode(): Promise<void> {
    if (this.busy) return
    const email = normalizeEmail(this.email)
    if (!isValidEmail(email)) return this.#say(t('globalLoginFlow.error.invalid_email'))
    const { link } = this
    const failed = t('loginModal.toast.send_code_failed')
    await this.#run(link?.provider ?? 'email', failed, async wait => {
      const turnstileToken = await wait(this.emailCaptcha.verify())
      const { success } = await wait(
        link
          ? this.#accounts[link.provider].api.sendCode({
              linkSession: link.linkSession,
              email,
              turnstileToken,
            })
          : post<{ success?: boolean }>('/api/user/sendCode', { ...byEmail(email), turnstileToken }),
      )
      if (!success) throw new Error(failed)
      return () => {
        this.email = email
        this.sentEmail = email
        this.code = ''
        this.stage = 'code'
        this.countdown.start(RESEND_AFTER_SECONDS)
      }
    })
  }

  resendCode() {
    if (!this.countdown.seconds) void this.sendCode()
  }

  async submitCode(): Promise<void> {
    const { link, code, sentEmail } = this
    const inviteCode = this.inviteCode || undefined
    const { toySn, guestUserId } = this.#host()
    const wrong = t('globalLoginFlow.error.code_invalid')
    await this.#run(link?.provider ?? 'email', wrong, async wait => {
      if (!link) {
        const phone = { toySn: toySn || undefined, guestUserId: guestUserId ?? undefined }
        const login = await wait(
          post<LoginResult | { token?: undefined }>('/api/user/checkCode', {
            ...byEmail(sentEmail),
            code,
            inviteCode,
            ...phone,
          }),
        )
        return this.#finish(login, t('globalLoginFlow.error.login_failed'))
      }
      const { api } = this.#accounts[link.provider]
      const reply = await wait(
        api.checkCode({ linkSession: link.linkSession, email: sentEmail, code, inviteCode }),
      )
      if (reply.token !== undefined) return this.#finish(reply, wrong)
      const { requiresConfirmation, confirmationToken } = reply
      if (!requiresConfirmation || !confirmationToken) throw new Error(wrong)
      return () => {
        this.countdown.stop()
        this.link = { ...link, confirmationToken }
        this.stage = 'confirmLink'
      }
    })
  }

  /** The owner of the address says yes. */
  async confirmLink(): Promise<void> {
    const { link } = this
    if (!link?.confirmationToken) return
    const { linkSession, confirmationToken } = link
    const failed = t('globalLoginFlow.error.link_failed')
    await this.#run(undefined, failed, async wait =>
      this.#finish(
        await wait(this.#accounts[link.provider].api.confirmLink({ linkSession, confirmationToken })),
        failed,
      ),
    )
  }

  async #authorize(provider: Provider) {
    const { api, sheet, refused } = this.#accounts[provider]
    const { toySn, guestUserId } = this.#host()
    const failed = FitStr(refused)
    this.link = null
    await this.#run(provider, failed, async wait => {
      const { nonce, challengeToken } = await wait(
        api.challenge({ toySn: toySn || undefined, guestUserId: guestUserId ?? undefined }),
      )
      if (!nonce || !challengeToken) throw new Error(failed)
      const credential = await wait(sheet.signIn({ nonce }))
      if (!isComplete(provider, credential)) throw new Error(failed)
      const reply = await wait(api.exchange({ ...credential, challengeToken }))
      if (reply.token !== undefined) return this.#finish(reply, failed)
      const { linkSession, email } = reply
      if (!linkSession) throw new Error(failed)
      return () => {
        this.link = { provider, linkSession }
        this.stage = 'bindEmail'
        this.email = normalizeEmail(email || credential.email)
        this.code = ''
      }
    })
  }

  // Ways out

  bindAnotherEmail() {
    this.#abandon()
    if (this.link) this.link = { ...this.link, confirmationToken: undefined }
    this.stage = 'bindEmail'
    this.email = ''
    this.code = ''
    this.error = ''
  }

  back() {
    if (this.stage === 'confirmLink') return this.bindAnotherEmail()
    if (this.stage !== 'code') return this.requestClose()
    this.#abandon()
    this.stage = this.link ? 'bindEmail' : 'login'
    this.code = ''
    this.error = ''
  }

  /** Who is half-way through linking is asked first. */
  requestClose() {
    if (this.link) this.showExit = true
    else this.close()
  }

  continueBinding() {
    this.showExit = false
  }

  close() {
    this.#abandon()
    this.showExit = false
    this.#host().onClose()
  }

  /** For good: nothing that is still on its way changes anything. */
  dispose() {
    this.emailCaptcha.dispose()
    this.#abandon()
  }

  #abandon() {
    this.emailCaptcha.cancel()
    this.#step.cancel()
    this.countdown.stop()
    this.busy = false
  }

  // What all steps have in common

  /** One step at a time; a late answer changes nothing. */
  async #run(
    way: SignInWay | undefined,
    fallback: string,
    work: (wait: Wait) => Promise<Outcome>,
  ): Promise<void> {
    if (this.busy) return
    this.#begin()
    try {
      await this.#step.run(
        (_signal, wait) => work(wait),
        change => {
          this.busy = false
          change()
        },
      )
    } catch (error) {
      const isCancelled = isCaptchaCancelled(error) || isSignInCancelled(error)
      if (way) report('auth_result', way, { result: isCancelled ? 'cancel' : 'failure', errorKind: 'auth' })
      this.#say(isCancelled ? '' : errorWords(error, fallback))
    }
  }

  #finish(login: LoginResult | { token?: undefined }, failed: string): Outcome {
    if (!login.token) throw new Error(failed)
    const { toySn, onLoginSuccess } = this.#host()
    return () => {
      this.countdown.stop()
      onLoginSuccess(login as LoginResult, { toySn })
    }
  }

  #begin = () => {
    this.busy = true
    this.error = ''
  }

  #say = (error: string) => {
    this.busy = false
    this.error = error
    // A whole code that failed is typed anew.
    if (this.code.length === Number_Verify_Code) this.code = ''
  }
}

const byEmail = (emailOrMobile: string) => ({ emailOrMobile, authType: 'email', sendType: 'regOrLogin' })

async function post<Data extends object>(url: string, fields: object): Promise<Data> {
  const { data } = await ApiClient.doPostRequest<Data>(url, { ...fields, params_encrypt: true })
  return data ?? ({} as Data)
}

const isComplete = (
  provider: Provider,
  { identityToken, authorizationCode, user, nonce }: ProviderCredential,
) => !!identityToken && (provider !== 'apple' || !!(authorizationCode && user && nonce))

const report = (
  event: 'auth_method_selected' | 'auth_started' | 'auth_result',
  way: SignInWay,
  more: { result?: string; errorKind?: string } = {},
) =>
  ProductAnalytics.track(event, { entryPoint: 'login', method: way === 'facebook' ? 'other' : way, ...more })
