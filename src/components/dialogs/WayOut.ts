import { makeAutoObservable, when } from 'mobx'
import { Keyboard } from 'react-native'
import { inTime } from '../../core/inTime'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import type { Guard } from '../../navigation/toolkit/StackedScreen'
import { UserCenter } from '../../services/account/UserCenter'
import type { Writing } from '../../services/account/WaitingWords'
import { NoAnswer } from '../../services/requests/ApiResponse'
import { errorWords } from '../../services/Toast'
import { LoadingManager } from '../LoadingManager'
import type { AlertOptions, ScreenAlert } from './ScreenAlert'

interface Leaving {
  /** Where people are asked for another reason than words that would be lost. */
  isUnsaved?(): boolean
  /** Fails when it can't be done. Without it nothing is saved on the way out. */
  save?(): Promise<unknown>
  /** Asked before anything is saved or lost. Without it a screen that can save does so at once. */
  question?(): AlertOptions
}

/** Most is saved by then, and nobody needs to see a spinner. */
const SOON = SECOND / 3
/** Nobody waits any longer: they may leave without it. */
const PATIENCE = 8 * SECOND

const isUnsaved = (writing: Writing<unknown>) => writing.read() !== undefined

/** The question for who would lose something; the message says why it can't be saved. */
export const leaveUnsaved = (message: string): AlertOptions => ({
  title: FitStr('不保存就离开吗？'),
  message,
  confirmText: t('globalLoginFlow.exit.btn_leave'),
})

/**
 * The way out of a screen on which people write: nothing is lost without a question, and nobody is kept. A page asks the
 * one of its store before it closes, whichever way people leave. Where nobody is asked, because the session or the app
 * ends, the same words wait for their writer.
 */
export class WayOut implements Guard {
  readonly #alert: ScreenAlert
  readonly #writings: readonly Writing<unknown>[]
  readonly #leaving: Leaving
  #answer?: Promise<boolean>
  /** People have said that they leave, or the screen has done its work: nobody is asked any more. */
  isOpen = false

  /** `writings`: none where nothing may wait, and there the screen says why. */
  constructor(alert: ScreenAlert, writings: readonly Writing<unknown>[], leaving: Leaving = {}) {
    this.#alert = alert
    this.#writings = writings
    this.#leaving = leaving
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get isGuarded(): boolean {
    return !this.isOpen && (this.#leaving.isUnsaved?.() ?? this.#writings.some(isUnsaved))
  }

  /** The screen has opened, and gets what waits for it. Returns what to call when it closes. */
  start(): () => void {
    const scope = new Scope()
    for (const writing of this.#writings) {
      const read = () => (this.isOpen ? undefined : writing.read())
      scope.own(UserCenter.waitingWords.guard({ ...writing, read }))
    }
    return scope.end
  }

  /** People are leaving: the question tells them what can't be saved, and nobody else has to. */
  isLeaving = (): boolean => this.isOpen || this.#answer !== undefined

  open() {
    this.isOpen = true
  }

  /** Resolves with whether the screen may close. Who asks again meanwhile gets the same answer. */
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
    const failure = save && (await this.#failureOf(save))
    // Meanwhile the screen may show again what the servers have. Nothing is lost then: people stay, and see it.
    if (failure && !(this.isGuarded && (await this.#ask(leaveUnsaved(failure.words))))) return false
    this.open()
    return true
  }

  async #failureOf(save: () => Promise<unknown>): Promise<{ words: string } | undefined> {
    const loading = new LoadingManager()
    const waiting = new Scope()
    waiting.own(loading.hide)
    waiting.after(SOON, loading.show)
    try {
      await inTime(save(), PATIENCE, () => new NoAnswer())
    } catch (error) {
      return { words: errorWords(error) }
    } finally {
      waiting.end()
    }
  }

  #ask(options: AlertOptions): Promise<boolean> {
    Keyboard.dismiss()
    return new Promise(resolve => {
      const question = { title: t('common.title.reminder'), ...options, onConfirm: () => resolve(true) }
      this.#alert.showAlert(question)
      // They have said no, or another alert has taken its place.
      when(
        () => this.#alert.shown !== question,
        () => resolve(false),
      )
    })
  }
}
