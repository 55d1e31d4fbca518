import { makeAutoObservable, runInAction } from 'mobx'
import { UserCenter } from '../account/UserCenter'
import type { SyncedForm } from './SyncedForm'

interface DraftServer<Answers> {
  /** Resolves with undefined if the server returns no answers. */
  load(): Promise<Answers | undefined>
  save(answers: Answers): Promise<unknown>
  /** Shortens answers that are too long for the server; the rest stays unsaved. */
  cut?(answers: Answers): Answers
  /** Whether a server that has lost touch with the others gave this answer: it says nothing then. */
  isImpossible?(answers: Answers): boolean
  /** Called with the server's answers after each load and save. */
  onServerAnswers(answers: Answers): void
}

export interface SaveOptions {
  /** For a button: also saves an unchanged form. */
  isWanted?: boolean
  /** For a save that nobody has asked for: if it would replace what was changed on another phone, nothing is saved. */
  isQuiet?: boolean
}

/**
 * Saves a form when the user leaves it, if it has changed. After a failure the changes stay on the screen, and the next
 * save includes them.
 */
export class AutosavedForm<Answers extends object> {
  readonly form: SyncedForm<Answers>
  readonly #server: DraftServer<Answers>
  #saving?: Promise<void>
  isLoaded = false

  constructor(form: SyncedForm<Answers>, server: DraftServer<Answers>) {
    this.form = form
    this.#server = server
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get isChanged() {
    return this.form.changes !== undefined
  }

  /**
   * Returns a function that tells whether the server's answers are still the same as now. If not, responses to requests
   * sent now are outdated.
   */
  since(): () => boolean {
    const { serverAnswers } = this.form
    return () => this.form.serverAnswers === serverAnswers
  }

  /** Rejects if the request fails. */
  async load(): Promise<void> {
    const isCurrent = this.since()
    const theirs = await this.#server.load()
    if (theirs && isCurrent()) this.applyServerAnswers(theirs)
  }

  /** Takes over the server's answers. Ignored during a save, which loads them itself. */
  applyServerAnswers(theirs: Answers) {
    if (!this.#saving) this.#take(theirs)
  }

  #take(theirs: Answers) {
    runInAction(() => (this.isLoaded = true))
    if (this.form.isOutdated(theirs) || this.#server.isImpossible?.(theirs)) return
    this.form.merge(theirs)
    this.#server.onServerAnswers(theirs)
  }

  /**
   * Saves the changes. Rejects on failure, and with `EditConflict` if another phone's version would be replaced. Saves
   * run one at a time; later changes are left to the next one.
   */
  async save(how: SaveOptions = {}): Promise<void> {
    const isSameUser = UserCenter.sameUserCheck()
    while (this.#saving) await this.#saving.catch(() => {})
    if (!this.isChanged && !how.isWanted) return
    this.#saving = this.#save(how, isSameUser).finally(() => {
      this.#saving = undefined
    })
    return this.#saving
  }

  async #save({ isWanted, isQuiet }: SaveOptions, isSameUser: () => boolean): Promise<void> {
    // Loads first, so that changes from another phone aren't overwritten.
    const theirs = await this.#server.load()
    // The words would be saved for whoever has signed in meanwhile.
    if (!isSameUser()) return
    if (theirs) this.#take(theirs)
    if (isQuiet && this.form.hasConflict()) return
    this.form.throwOnConflict()
    if (!this.isChanged && !isWanted) return
    await this.form.save(this.#server.save, this.#server.cut)
    this.#take(this.form.serverAnswers)
  }
}
