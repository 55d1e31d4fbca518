import { makeAutoObservable, when } from 'mobx'
import { Keyboard } from 'react-native'
import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { withTimeout } from '../../core/withTimeout'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import type { Guard } from '../../navigation/toolkit/StackedScreen'
import type { DraftSource } from '../../services/account/DraftStore'
import { UserCenter } from '../../services/account/UserCenter'
import { LoadingManager } from '../../services/LoadingManager'
import { NoAnswer } from '../../services/requests/ApiResponse'
import type { SaveOptions } from '../../services/saved/AutosavedForm'
import { EditConflict } from '../../services/saved/EditConflict'
import { errorText, toastError } from '../../services/Toast'
import type { AlertOptions, ScreenAlert } from './ScreenAlert'

interface Leaving {
  /** Replaces the check for unsaved text, for screens on which something else can be lost. */
  isUnsaved?(): boolean
  /** Rejects on failure. Without it nothing is saved when the screen closes. */
  save?(how?: SaveOptions): Promise<unknown>
  /** Asked before anything is saved or discarded. Without it a screen that has `save` saves without asking. */
  question?(): AlertOptions
}

/** Milliseconds before a spinner is shown: most requests are faster. */
const SOON = SECOND / 3
/** Time-out of saving, after which the user may leave without it. */
const MAX_WAIT = 8 * SECOND

const isUnsaved = (draftSource: DraftSource<unknown>) => draftSource.read() !== undefined

/** The question whether to discard unsaved changes; `message` says why they can't be saved. */
export const discardChangesAlert = (message: string): AlertOptions => ({
  title: FitStr('不保存就离开吗？'),
  message,
  confirmText: FitStr('直接离开'),
})

function whichStays({ message, choose }: EditConflict, goOn: () => unknown): AlertOptions {
  const answer = (isReplaced: boolean) => () => {
    choose(isReplaced)
    goOn()
  }
  return {
    title: t('common.title.replace_other'),
    message,
    confirmText: t('common.btn.replace'),
    cancelText: t('common.btn.keep_other'),
    onConfirm: answer(true),
    onCancel: answer(false),
  }
}

/**
 * For a button whose save has failed: tells why, or asks which version stays.
 *
 * @param goOn what the button does; called once the user has chosen. Nothing is paid without another press.
 */
export function showSaveError(alert: ScreenAlert, error: unknown, goOn: () => unknown, onError = toastError) {
  if (!(error instanceof EditConflict)) return void onError(error)
  Keyboard.dismiss()
  alert.showAlert(whichStays(error, goOn))
}

/**
 * Guards a screen with a form: saves or asks before the screen closes, whichever way the user leaves it. If the session
 * or the app ends instead, unsaved text is stored as a draft.
 */
export class LeaveGuard implements Guard {
  readonly #alert: ScreenAlert
  readonly #writings: readonly DraftSource<unknown>[]
  readonly #leaving: Leaving
  #answer?: Promise<boolean>
  /** The user has agreed to leave, or the screen has done its work: closing asks nothing more. */
  isOpen = false

  /** `writings` are the forms whose text is kept as a draft; empty where the screen must not store any. */
  constructor(alert: ScreenAlert, writings: readonly DraftSource<unknown>[], leaving: Leaving = {}) {
    this.#alert = alert
    this.#writings = writings
    this.#leaving = leaving
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get isGuarded(): boolean {
    return !this.isOpen && (this.#leaving.isUnsaved?.() ?? this.#writings.some(isUnsaved))
  }

  /** Call when the screen opens: restores its drafts. Returns the function to call when it closes. */
  start(): () => void {
    const scope = new Scope()
    for (const draftSource of this.#writings) {
      const read = () => (this.isOpen ? undefined : draftSource.read())
      scope.own(UserCenter.drafts.guard({ ...draftSource, read }))
    }
    const { save, question } = this.#leaving
    // Leaving the app counts as closing the screen: the user may continue on another phone.
    if (save && !question)
      scope.own(
        appEvents.on('APP_STATE_CHANGE', state => {
          if (state === 'background' && this.isGuarded)
            background(save({ isQuiet: true }), 'save on leaving the app')
        }),
      )
    return scope.end
  }

  /**
   * True while the user is leaving or being asked. A failed save is then part of the question: don't report it
   * elsewhere.
   */
  isLeaving = (): boolean => this.isOpen || this.#answer !== undefined

  open() {
    this.isOpen = true
  }

  /** Resolves with whether the screen may close. Concurrent calls share one question. */
  mayLeave(): Promise<boolean> {
    this.#answer ??= this.#decide().finally(() => {
      this.#answer = undefined
    })
    return this.#answer
  }

  async #decide(): Promise<boolean> {
    if (!this.isGuarded) return true
    const { question, save } = this.#leaving
    if (question || !save) {
      const options = question?.() ?? { message: t('ids.alert.back_message') }
      if (!(await this.#ask(onConfirm => ({ ...options, onConfirm })))) return false
    }
    if (save && !(await this.#save(save))) return false
    this.open()
    return true
  }

  /** Resolves with whether the screen may close. */
  async #save(save: () => Promise<unknown>): Promise<boolean> {
    // Whoever has kept another version may have nothing left to save.
    if (!this.isGuarded) return true
    const saving = save()
    const failure = await this.#failureOf(saving)
    if (!failure) return true
    const { error } = failure
    if (error instanceof EditConflict)
      return (await this.#ask(goOn => whichStays(error, goOn))) && this.#save(save)
    // A failed save may have reset the screen to the server's values. Then nothing is unsaved: the screen stays open to
    // show them.
    const question = discardChangesAlert(errorText(error))
    return this.isGuarded && this.#ask(onConfirm => ({ ...question, onConfirm }), saving)
  }

  async #failureOf(saving: Promise<unknown>): Promise<{ error: unknown } | undefined> {
    const loading = new LoadingManager()
    const waiting = new Scope()
    waiting.own(loading.hide)
    waiting.after(SOON, loading.show)
    try {
      await withTimeout(saving, MAX_WAIT, () => new NoAnswer())
    } catch (error) {
      return { error }
    } finally {
      waiting.end()
    }
  }

  /** Resolves with true once `goOn` has been called, or `saving` makes the question needless: it may be late. */
  #ask(options: (goOn: () => void) => AlertOptions, saving?: Promise<unknown>): Promise<boolean> {
    Keyboard.dismiss()
    return new Promise(resolve => {
      const question = { title: t('common.title.reminder'), ...options(() => resolve(true)) }
      const hide = this.#alert.showAlert(question)
      saving?.then(
        () => {
          resolve(true)
          hide()
        },
        () => {},
      )
      // Resolves with false if the question is cancelled or replaced by another alert.
      void when(() => this.#alert.shown !== question).then(() => resolve(false))
    })
  }
}
