import { makeAutoObservable, when } from 'mobx'
import { Keyboard } from 'react-native'
import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { inTime } from '../../core/inTime'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import type { Guard } from '../../navigation/toolkit/StackedScreen'
import { UserCenter } from '../../services/account/UserCenter'
import type { Writing } from '../../services/account/WaitingWords'
import { NoAnswer } from '../../services/requests/ApiResponse'
import type { Saving } from '../../services/saved/KeptDraft'
import { OtherVersion } from '../../services/saved/OtherVersion'
import { errorWords } from '../../services/Toast'
import { LoadingManager } from '../LoadingManager'
import type { AlertOptions, ScreenAlert } from './ScreenAlert'

interface Leaving {
  /** Replaces the check for unsaved text, for screens on which something else can be lost. */
  isUnsaved?(): boolean
  /** Rejects on failure. Without it nothing is saved when the screen closes. */
  save?(how?: Saving): Promise<unknown>
  /** Asked before anything is saved or discarded. Without it a screen that has `save` saves without asking. */
  question?(): AlertOptions
}

/** Milliseconds before a spinner is shown: most requests are faster. */
const SOON = SECOND / 3
/** Time-out of saving, after which the user may leave without it. */
const PATIENCE = 8 * SECOND

const isUnsaved = (writing: Writing<unknown>) => writing.read() !== undefined

/** The question whether to discard unsaved changes; `message` says why they can't be saved. */
export const leaveUnsaved = (message: string): AlertOptions => ({
  title: FitStr('不保存就离开吗？'),
  message,
  confirmText: FitStr('直接离开'),
})

/** Asks which version stays: a screen that closes has no second save. */
const whichStays = ({ told, keep }: OtherVersion): AlertOptions => ({
  title: t('common.title.replace_other'),
  message: t('common.text.other_version'),
  confirmText: t('common.btn.replace'),
  cancelText: t('common.btn.keep_other'),
  onConfirm: told,
  onCancel: keep,
})

/**
 * Guards a screen with a form: saves or asks before the screen closes, whichever way the user leaves it. If the session
 * or the app ends instead, unsaved text is stored as a draft.
 */
export class WayOut implements Guard {
  readonly #alert: ScreenAlert
  readonly #writings: readonly Writing<unknown>[]
  readonly #leaving: Leaving
  #answer?: Promise<boolean>
  /** The user has agreed to leave, or the screen has done its work: closing asks nothing more. */
  isOpen = false

  /** `writings` are the forms whose text is kept as a draft; empty where the screen must not store any. */
  constructor(alert: ScreenAlert, writings: readonly Writing<unknown>[], leaving: Leaving = {}) {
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
    for (const writing of this.#writings) {
      const read = () => (this.isOpen ? undefined : writing.read())
      scope.own(UserCenter.waitingWords.guard({ ...writing, read }))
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
      const isSure = await this.#ask(question?.() ?? { message: t('ids.alert.back_message') })
      if (!isSure) return false
    }
    let failure = save && (await this.#failureOf(save))
    while (save && failure?.error instanceof OtherVersion) {
      if (!(await this.#ask(whichStays(failure.error)))) return false
      failure = await this.#failureOf(save)
    }
    // A failed save may have reset the screen to the server's values. Then nothing is unsaved: the screen stays open to
    // show them.
    if (failure && !(this.isGuarded && (await this.#ask(leaveUnsaved(errorWords(failure.error))))))
      return false
    this.open()
    return true
  }

  async #failureOf(save: () => Promise<unknown>): Promise<{ error: unknown } | undefined> {
    const loading = new LoadingManager()
    const waiting = new Scope()
    waiting.own(loading.hide)
    waiting.after(SOON, loading.show)
    try {
      await inTime(save(), PATIENCE, () => new NoAnswer())
    } catch (error) {
      return { error }
    } finally {
      waiting.end()
    }
  }

  /** Resolves with true once the user has confirmed, or cancelled a question whose `onCancel` is an answer, too. */
  #ask({ onConfirm, onCancel, ...options }: AlertOptions): Promise<boolean> {
    Keyboard.dismiss()
    return new Promise(resolve => {
      const answer = (act?: () => void) => () => {
        act?.()
        resolve(true)
      }
      const question = {
        title: t('common.title.reminder'),
        ...options,
        onConfirm: answer(onConfirm),
        onCancel: onCancel && answer(onCancel),
      }
      this.#alert.showAlert(question)
      // Resolves with false if the question is closed or replaced by another alert.
      when(
        () => this.#alert.shown !== question,
        () => resolve(false),
      )
    })
  }
}
