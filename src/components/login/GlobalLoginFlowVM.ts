import { makeAutoObservable, runInAction } from 'mobx'
import type { FunnelFields } from '../../analytics/AnalyticsEvent'
import { ProductAnalytics } from '../../analytics/ProductAnalytics'
import { SendType } from '../../config/Constants'
import { LatestTask, type Wait } from '../../core/LatestTask'
import { t } from '../../i18n/KeyedI18n'
import { announce } from '../../native/announce'
import { checkCode, isCodeLost, sendCode } from '../../services/account/codes'
import type { LoginResult } from '../../services/account/LoginCoordinator'
import { typedInviteCode } from '../../services/campaigns/InviteCode'
import { EmailCaptcha, isCaptchaCancelled } from '../../services/signIn/EmailCaptcha'
import { isValidEmail, normalizeEmail } from '../../services/signIn/emailAddress'
import {
  appleAccountApi,
  facebookAccountApi,
  googleAccountApi,
  isLogin,
  type PendingLink,
} from '../../services/signIn/providerAccounts'
import { isSignInCancelled, type Provider } from '../../services/signIn/providerSignIn'
import { errorText } from '../../services/Toast'
import { type AccountApi, authorizationFailed, authorizeProvider } from './authorizeProvider'
import { Number_Verify_Code } from './CodeField'
import { Countdown } from './Countdown'
import { extraNumber } from './extraNumber'
import { type LoginHost, phoneOf } from './LoginHost'
import type { SentCode } from './SentCode'

const RESEND_AFTER_SECONDS = 60
const IS_CODE = new RegExp(`^\\d{${Number_Verify_Code}}$`)

type SignInWay = Provider | 'email'

/** A provider's account that is being linked to an account of this app. */
interface Link {
  linkSession: string
  /** Set if the e-mail address already has an account: its owner has to confirm the link. */
  confirmationToken?: string
}

interface GlobalLoginFlowProps extends LoginHost {
  onClose: () => void
  /** Replace the default APIs. */
  appleAccountApi?: AccountApi
  googleAccountApi?: AccountApi
  facebookAccountApi?: AccountApi
}

const ACCOUNT_APIS = { apple: appleAccountApi, google: googleAccountApi, facebook: facebookAccountApi }

/** Applies the result of a successful step to the state. */
type Outcome = () => void

/**
 * Signs in outside China: by a code sent by e-mail, or with an account of Apple, Google or Facebook. An unknown
 * provider's account is linked to an e-mail address first; if that already has an account, its owner has to confirm.
 * Steps resolve with true on success.
 */
export class GlobalLoginFlowVM {
  /** Updated by the view: `toySn` may become known while the sheet is open. */
  props: GlobalLoginFlowProps
  readonly emailCaptcha = new EmailCaptcha()
  readonly #countdown = new Countdown()
  readonly #step = new LatestTask()
  #isDisposed = false
  /** The sign-in method that continues once the user accepts the agreement. */
  #pendingIntent?: SignInWay
  /** The sign-in method that was started last; its button shows the spinner. */
  startedWay: SignInWay = 'email'

  stage: 'login' | 'bindEmail' | 'code' | 'confirmLink' = 'login'
  email = ''
  inviteCode = ''
  /** Address to which the last code was sent. */
  sentEmail = ''
  sentAt = 0
  code = ''
  agreed = false
  showPrivacy = false
  showExit = false
  /** Shown below the fields. */
  error = ''
  /** The provider that was chosen last. */
  authProvider: Provider = 'apple'
  link: Link | null = null

  constructor(props: GlobalLoginFlowProps) {
    this.props = props
    if (props.sentCode) {
      const { account, inviteCode, sentAt } = props.sentCode
      this.stage = 'code'
      this.email = account
      this.sentEmail = account
      this.inviteCode = inviteCode
      this.sentAt = sentAt
    }
    makeAutoObservable(this, { props: false }, { autoBind: true })
  }

  get busy() {
    return this.#step.isRunning
  }

  /** Undefined unless a code is awaited. Linking can't be resumed: its session is a secret, so it isn't stored. */
  get sentCode(): SentCode | undefined {
    const { stage, link, sentEmail, inviteCode, sentAt } = this
    return stage === 'code' && !link ? { account: sentEmail, inviteCode, sentAt } : undefined
  }

  get submitDisabled() {
    return this.busy || !this.email.trim()
  }

  /** Seconds until another code can be requested. */
  get seconds() {
    return this.#countdown.seconds
  }

  /** The provider has confirmed the user, but the account isn't linked yet. */
  get providerAuthorized() {
    return this.link !== null
  }

  get accountApi(): AccountApi {
    return this.props[`${this.authProvider}AccountApi`] ?? ACCOUNT_APIS[this.authProvider]
  }

  // Form fields

  changeEmail(text: string) {
    this.email = text
    this.error = ''
  }

  changeInviteCode(text: string) {
    this.inviteCode = typedInviteCode(text)
  }

  changeAgreement(isAgreed: boolean) {
    this.agreed = isAgreed
  }

  changeCode(text: string) {
    if (this.busy) return
    this.code = extraNumber(text).slice(0, Number_Verify_Code)
    this.error = ''
    if (this.code.length === Number_Verify_Code) void this.submitCode(this.code)
  }

  // Choosing a method: each requires the agreement first

  continueEmail() {
    if (!this.submitDisabled) this.#requireAgreement('email')
  }

  pressProvider(name: Provider) {
    if (!this.busy) this.#requireAgreement(name)
  }

  agreeAndContinue() {
    this.showPrivacy = false
    this.agreed = true
    this.#runIntent()
  }

  closePrivacy() {
    this.showPrivacy = false
    this.#pendingIntent = undefined
  }

  #requireAgreement(intent: SignInWay) {
    report('auth_method_selected', intent)
    this.#pendingIntent = intent
    if (this.agreed) this.#runIntent()
    else this.showPrivacy = true
  }

  #runIntent() {
    const intent = this.#pendingIntent
    this.#pendingIntent = undefined
    if (!intent) return
    this.startedWay = intent
    report('auth_started', intent)
    if (intent === 'email') void this.sendCode()
    else void this.#authorize(intent)
  }

  // Steps

  /** Sends a code for signing in with the e-mail address, or for linking it. */
  async sendCode(): Promise<boolean> {
    if (this.busy) return false
    const email = normalizeEmail(this.email)
    if (!isValidEmail(email)) {
      this.#fail(t('globalLoginFlow.error.invalid_email'))
      return false
    }
    const { link, accountApi } = this
    const failed = t('loginModal.toast.send_code_failed')
    return this.#run(link ? this.authProvider : 'email', failed, async wait => {
      const turnstileToken = await wait(this.emailCaptcha.verify())
      const isSent = await wait(
        link
          ? accountApi.sendCode({ linkSession: link.linkSession, email, turnstileToken })
          : sendCode({ ...byEmail(email), turnstileToken }),
      )
      if (!isSent) throw new Error(failed)
      return () => {
        this.email = email
        this.sentEmail = email
        this.code = ''
        this.stage = 'code'
        this.sentAt = Date.now()
        this.#countdown.start(RESEND_AFTER_SECONDS)
      }
    })
  }

  async resendCode(): Promise<boolean> {
    return !this.seconds && this.sendCode()
  }

  async submitCode(code: string): Promise<boolean> {
    if (!IS_CODE.test(code)) return false
    const { link, accountApi, sentEmail } = this
    const inviteCode = this.inviteCode || undefined
    const wrong = t('globalLoginFlow.error.code_invalid')
    return this.#run(link ? this.authProvider : 'email', wrong, async wait => {
      if (!link) {
        const fields = { ...byEmail(sentEmail), ...phoneOf(this.props), code, inviteCode }
        const login = await wait(checkCode<LoginResult | PendingLink>(fields))
        if (isLogin(login)) return this.#finishLogin(login)
        throw new Error(t('globalLoginFlow.error.login_failed'))
      }
      const { linkSession } = link
      const reply = await wait(accountApi.checkCode({ linkSession, email: sentEmail, code, inviteCode }))
      if (isLogin(reply)) return this.#finishLogin(reply)
      const { requiresConfirmation, confirmationToken } = reply
      if (!requiresConfirmation || !confirmationToken) throw new Error(wrong)
      return () => {
        this.#countdown.stop()
        this.link = { linkSession, confirmationToken }
        this.stage = 'confirmLink'
      }
    })
  }

  /** Links the provider's account to the existing account of the e-mail address. */
  async confirmLink(): Promise<boolean> {
    const { linkSession = '', confirmationToken } = this.link ?? {}
    if (!confirmationToken) return false
    const { accountApi } = this
    const failed = t('globalLoginFlow.error.link_failed')
    return this.#run(undefined, failed, async wait => {
      const login = await wait(accountApi.confirmLink({ linkSession, confirmationToken }))
      if (isLogin(login)) return this.#finishLogin(login)
      throw new Error(failed)
    })
  }

  async #authorize(provider: Provider) {
    runInAction(() => {
      this.authProvider = provider
      this.link = null
    })
    const { accountApi } = this
    await this.#run(provider, authorizationFailed(provider), async wait => {
      const found = await authorizeProvider(provider, accountApi, phoneOf(this.props), wait)
      if (isLogin(found)) return this.#finishLogin(found)
      return () => {
        this.link = { linkSession: found.linkSession }
        this.stage = 'bindEmail'
        this.email = normalizeEmail(found.email)
        this.code = ''
      }
    })
  }

  // Going back and closing

  useAnotherEmail() {
    this.#invalidate()
    if (this.link) this.link = { linkSession: this.link.linkSession }
    this.stage = 'bindEmail'
    this.email = ''
    this.code = ''
    this.error = ''
  }

  back() {
    // biome-ignore lint/correctness/useHookAtTopLevel: a method, not a hook
    if (this.stage === 'confirmLink') return this.useAnotherEmail()
    if (this.stage !== 'code') return this.requestClose()
    this.#invalidate()
    this.stage = this.link ? 'bindEmail' : 'login'
    this.code = ''
    this.error = ''
  }

  /** Asks before closing while an account is being linked. */
  requestClose() {
    if (this.link) this.showExit = true
    else this.close()
  }

  continueBinding() {
    this.showExit = false
  }

  close() {
    this.#invalidate()
    this.showExit = false
    this.props.onClose()
  }

  /** Call when the sheet opens. Returns what to call when it closes. */
  start() {
    if (this.stage === 'code') this.#countdown.start(RESEND_AFTER_SECONDS, this.sentAt)
    return this.dispose
  }

  /** Call when the sheet closes: responses in flight are ignored from now on. */
  dispose() {
    this.#isDisposed = true
    this.emailCaptcha.dispose()
    this.#invalidate()
  }

  #invalidate() {
    this.emailCaptcha.cancel()
    this.#step.cancel()
    this.#countdown.stop()
  }

  // Shared by all steps

  /** Runs one step at a time; ignores the response if the step was cancelled. */
  async #run(
    way: SignInWay | undefined,
    fallback: string,
    work: (wait: Wait) => Promise<Outcome>,
  ): Promise<boolean> {
    if (this.busy || this.#isDisposed) return false
    runInAction(() => (this.error = ''))
    try {
      return await this.#step.run(
        (_signal, wait) => work(wait),
        change => change(),
      )
    } catch (error) {
      const isCancelled = isCaptchaCancelled(error) || isSignInCancelled(error)
      if (way) report('auth_result', way, { result: isCancelled ? 'cancel' : 'failure', errorKind: 'auth' })
      runInAction(() => {
        if (!isCancelled) this.#fail(errorText(error, fallback))
        const isCodeChecked = IS_CODE.test(this.code)
        // The link may be used up. If so, the provider's button on the first page signs in at once.
        if (this.link && isCodeLost(error) && (isCodeChecked || this.stage === 'confirmLink')) {
          this.link = null
          this.stage = 'login'
        }
        if (!isCodeChecked) return
        // Clears a complete code that was rejected, so that it can be typed again, and offers a new one if that is needed.
        this.code = ''
        if (isCodeLost(error)) this.#countdown.stop()
      })
      return false
    }
  }

  #fail(text: string) {
    this.error = text
    announce(text)
  }

  #finishLogin(login: LoginResult): Outcome {
    const { toySn, onLoginSuccess } = this.props
    return () => {
      this.#countdown.stop()
      onLoginSuccess(login, { toySn })
    }
  }
}

const byEmail = (emailOrMobile: string) => ({
  emailOrMobile,
  authType: 'email' as const,
  sendType: SendType.regOrLogin,
})

const report = (
  event: 'auth_method_selected' | 'auth_started' | 'auth_result',
  way: SignInWay,
  more: Pick<FunnelFields, 'result' | 'errorKind'> = {},
) =>
  ProductAnalytics.track(event, { entryPoint: 'login', method: way === 'facebook' ? 'other' : way, ...more })
