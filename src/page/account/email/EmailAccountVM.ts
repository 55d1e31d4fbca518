import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { Latest } from '../../../core/Latest'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import type { Screens } from '../../../navigation/Screens'
import { askForUser } from '../../../services/account/askForUser'
import { changeContact, checkCode, sendCode } from '../../../services/account/codes'
import { loadOnline } from '../../../services/onceOnlineAgain'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { EmailCaptcha, isCaptchaCancelled } from '../../../services/signIn/EmailCaptcha'
import { isValidEmail, normalizeEmail } from '../../../services/signIn/emailAddress'
import { errorWords, toast, toastError, toastLoadError } from '../../../services/Toast'

/** Callbacks that close the page after a correct code. */
interface EmailAccountWays {
  /** Called when the current address is verified and `mode` is "delUser". */
  deleteAccount(verificationToken: string): void
  /** Called when the address has been changed. */
  leave(): void
}

/**
 * Verifies the account's e-mail address by a code. After that it either verifies a new address the same way, or hands
 * over to the deletion of the account.
 */
export class EmailAccountVM {
  readonly #props: Screens['EmailAccountPage']
  readonly #ways: EmailAccountWays
  readonly #work = new Latest()
  readonly emailCaptcha = new EmailCaptcha()
  email = ''
  currentEmail = ''
  /** Which address is being verified. */
  stage: 'current' | 'new' = 'current'
  codeSent = false
  busy = false
  /** The request for the current address has ended, also if it failed. */
  ready = false
  error = ''
  /** From the server, once the current address is verified; the change to a new address needs it. */
  verificationToken = ''

  constructor(props: Screens['EmailAccountPage'], ways: EmailAccountWays) {
    this.#props = props
    this.#ways = ways
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    const stop = loadOnline(() => this.currentEmail || background(this.fetchEmail(), 'load the address'))
    return () => {
      stop()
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
      () => askForUser(toastLoadError),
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

  /** Returns true if the server has sent a code. */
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

  /** Returns false if the code was not accepted, which empties the field. */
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

  /** Goes back one step. Returns true if the page itself should close. */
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
