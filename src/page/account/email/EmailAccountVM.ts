import { makeAutoObservable, reaction, runInAction } from 'mobx'
import { LatestTask } from '../../../core/LatestTask'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import type { Screens } from '../../../navigation/Screens'
import { changeContact, checkCode, sendCode } from '../../../services/account/codes'
import { fetchUser, userRecord } from '../../../services/account/fetchUser'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { EmailCaptcha, isCaptchaCancelled } from '../../../services/signIn/EmailCaptcha'
import { isValidEmail, normalizeEmail } from '../../../services/signIn/emailAddress'
import { errorText, toast, toastError } from '../../../services/Toast'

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
  readonly #work = new LatestTask()
  /** Not the shared record, which may have an address that was replaced, and changes while this page closes. */
  readonly #user = new ServerRecord(fetchUser)
  readonly emailCaptcha = new EmailCaptcha()
  /** As typed: a keyboard that is still composing letters would enter them again if they were replaced. */
  newEmail = ''
  /** From the server, once the address `email` is verified; the change to a new one needs it. */
  proof?: { email: string; token: string } = undefined
  /** The `step` for which a code was sent last. */
  sentFor = ''
  busy = false
  error = ''

  constructor(props: Screens['EmailAccountPage'], ways: EmailAccountWays) {
    this.#props = props
    this.#ways = ways
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    const stop = this.#user.start()
    // The change was made, though its response was lost.
    const stopWatching = reaction(
      () => this.currentEmail,
      email => {
        if (this.proof && email === normalizeEmail(this.newEmail)) this.#changed()
      },
    )
    return () => {
      stopWatching()
      stop()
      this.#work.cancel()
      this.emailCaptcha.dispose()
    }
  }

  get isDeletion() {
    return this.#props.mode === 'delUser'
  }

  /** Another phone may change it meanwhile: then it has to be verified anew. */
  get currentEmail() {
    return normalizeEmail(this.#user.value?.email as string | undefined)
  }

  /** Which address is being verified. */
  get stage(): 'current' | 'new' {
    return this.proof?.email === this.currentEmail ? 'new' : 'current'
  }

  get email() {
    return this.stage === 'new' ? normalizeEmail(this.newEmail) : this.currentEmail
  }

  /** Names the step of the page; each expects a code of its own. */
  get step() {
    return `${this.purpose}:${this.email}`
  }

  get codeSent() {
    return this.sentFor === this.step
  }

  get editable() {
    return this.stage === 'new'
  }

  get disabled() {
    return this.busy || !isValidEmail(this.email)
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

  changeEmail(text: string) {
    this.newEmail = text
    this.error = ''
  }

  /** Returns true if the server has sent a code. */
  async sendCode(): Promise<boolean> {
    if (this.disabled) return false
    this.busy = true
    this.error = ''
    const { step } = this
    const order = this.#order
    try {
      return await this.#work.run(
        async (_signal, wait) => {
          const turnstileToken = await wait(this.emailCaptcha.verify())
          const isSent = await wait(sendCode({ ...order, turnstileToken }))
          if (!isSent) throw new Error(t('loginModal.toast.send_code_failed'))
        },
        () => {
          this.sentFor = step
          this.busy = false
        },
      )
    } catch (error) {
      runInAction(() => {
        this.busy = false
        if (isCaptchaCancelled(error)) return
        this.#tell(error)
        void this.#user.revalidate()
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
    const { stage, email } = this
    const check: typeof checkCode<{ verificationToken?: string }> =
      stage === 'new' ? changeContact : checkCode
    await this.#work.run(
      () => check({ ...this.#order, code }).catch(toastError),
      answer => {
        this.busy = false
        if (!answer) return void this.#user.revalidate()
        isRight = stage === 'new' ? this.#changed() : this.#proven(email, answer.verificationToken)
      },
    )
    return isRight
  }

  #changed() {
    // The page beneath, which comes into view now, would show the old address until it has loaded again.
    const shared = userRecord()
    const email = normalizeEmail(this.newEmail)
    runInAction(() => (shared.value &&= { ...shared.value, email }))
    toast(t('emailAccount.toast.email_changed'))
    this.#props.onChanged?.()
    this.#ways.leave()
    return true
  }

  #proven(email: string, token?: string): boolean {
    if (!token) return false
    if (this.isDeletion) this.#ways.deleteAccount(token)
    else {
      this.proof = { email, token }
      this.newEmail = ''
      this.sentFor = ''
    }
    return true
  }

  /** Goes back one step. Returns true if the page itself should close. */
  back(): boolean {
    if (this.busy) return false
    this.error = ''
    if (this.codeSent) this.sentFor = ''
    else if (this.stage === 'new') this.proof = undefined
    else return true
    return false
  }

  get #order() {
    return {
      emailOrMobile: this.email,
      authType: 'email' as const,
      sendType: this.purpose,
      verificationToken: this.stage === 'new' ? this.proof?.token : undefined,
    }
  }

  #tell(error: unknown) {
    const isSilent = error instanceof NoAnswer && !error.hasWords
    this.error = isSilent
      ? t('roleMoment.redo.error.request_failed')
      : errorText(error, t('loginModal.toast.send_code_failed'))
    toast(this.error)
  }
}
