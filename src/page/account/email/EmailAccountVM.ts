import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { Latest } from '../../../core/Latest'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import type { Screens } from '../../../navigation/Screens'
import { askForUser } from '../../../services/account/askForUser'
import { changeContact, checkCode, sendCode } from '../../../services/account/codes'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { EmailCaptcha, isCaptchaCancelled } from '../../../services/signIn/EmailCaptcha'
import { isValidEmail, normalizeEmail } from '../../../services/signIn/emailAddress'
import { errorWords, toast, toastError } from '../../../services/Toast'

/** What the page does when a code was right. */
interface EmailAccountWays {
  /** The address is proven; the deletion may be asked for. */
  deleteAccount(verificationToken: string): void
  /** The address was changed. */
  leave(): void
}

/**
 * Proves the account's e-mail address by a code. Then either a new address is proven the same way, or the account's
 * deletion can be asked for.
 */
export class EmailAccountVM {
  readonly #props: Screens['EmailAccountPage']
  readonly #ways: EmailAccountWays
  readonly #work = new Latest()
  readonly emailCaptcha = new EmailCaptcha()
  email = ''
  currentEmail = ''
  /** The present address comes first, then the new one. */
  stage: 'current' | 'new' = 'current'
  codeSent = false
  busy = false
  /** The account's address is known, or couldn't be had. */
  ready = false
  error = ''
  /** The server's proof that the present address is the user's. */
  verificationToken = ''

  constructor(props: Screens['EmailAccountPage'], ways: EmailAccountWays) {
    this.#props = props
    this.#ways = ways
    makeAutoObservable(this, { emailCaptcha: false }, { autoBind: true })
  }

  start() {
    background(this.fetchEmail(), 'load the address')
    return () => {
      this.#work.cancel()
      this.emailCaptcha.dispose()
    }
  }

  get isDeletion() {
    return this.#props.mode === 'delUser'
  }

  get editable() {
    return this.stage === 'new'
  }

  get disabled() {
    return !this.ready || this.busy || !isValidEmail(this.email)
  }

  get purpose() {
    if (this.isDeletion) return 'delUser'
    return this.editable ? 'changeEmail' : 'verifyEmail'
  }

  get title() {
    if (this.isDeletion) return FitStr('注销申请')
    return FitStr(this.editable ? '更换邮箱' : '验证当前邮箱')
  }

  get description() {
    return this.editable
      ? t('emailAccount.text.use_your_new_email_to')
      : t('emailAccount.text.verify_your_current_email_to')
  }

  async fetchEmail(): Promise<void> {
    await this.#work.run(
      () => askForUser(),
      user => {
        this.currentEmail = this.email = normalizeEmail(user?.email as string | undefined)
        this.ready = true
      },
    )
  }

  changeEmail(text: string) {
    this.email = normalizeEmail(text)
    this.error = ''
  }

  /** True when a code is on its way. */
  async sendCode(): Promise<boolean> {
    if (this.disabled) return false
    this.busy = true
    this.error = ''
    try {
      return await this.#work.run(
        async (_signal, wait) => {
          const turnstileToken = await wait(this.emailCaptcha.verify())
          const isSent = await wait(sendCode({ ...this.#order, turnstileToken }))
          if (!isSent) throw new Error(t('loginModal.toast.send_code_failed'))
        },
        () => {
          this.codeSent = true
          this.busy = false
        },
      )
    } catch (error) {
      runInAction(() => {
        this.busy = false
        if (!isCaptchaCancelled(error)) this.#tell(error)
      })
      return false
    }
  }

  /** False empties the cells. */
  async submitCode(code: string): Promise<boolean> {
    if (this.busy || !/^\d{6}$/.test(code)) return false
    this.busy = true
    this.error = ''
    let isRight = false
    const check: typeof checkCode<{ verificationToken?: string }> =
      this.stage === 'new' ? changeContact : checkCode
    await this.#work.run(
      () => check({ ...this.#order, code }).catch(toastError),
      answer => {
        this.busy = false
        isRight = answer !== undefined && this.#goOn(answer.verificationToken)
      },
    )
    return isRight
  }

  #goOn(verificationToken?: string): boolean {
    if (this.stage === 'new') {
      toast(t('emailAccount.toast.email_changed'))
      this.#props.onChanged?.()
      this.#ways.leave()
      return true
    }
    if (!verificationToken) return false
    if (this.isDeletion) {
      this.#ways.deleteAccount(verificationToken)
      return true
    }
    this.verificationToken = verificationToken
    this.stage = 'new'
    this.email = ''
    this.codeSent = false
    return true
  }

  /** One step back; true when there is none left on this page. */
  back(): boolean {
    if (this.busy) return false
    this.error = ''
    if (this.codeSent) this.codeSent = false
    else if (this.stage === 'new') {
      this.stage = 'current'
      this.email = this.currentEmail
      this.verificationToken = ''
    } else return true
    return false
  }

  get #order() {
    return {
      emailOrMobile: this.email,
      authType: 'email' as const,
      sendType: this.purpose,
      verificationToken: this.verificationToken || undefined,
    }
  }

  #tell(error: unknown) {
    const isSilent = error instanceof NoAnswer && !error.hasWords
    this.error = isSilent
      ? t('roleMoment.redo.error.request_failed')
      : errorWords(error, t('loginModal.toast.send_code_failed'))
    toast(this.error)
  }
}
