import { makeAutoObservable, runInAction } from 'mobx'
import type { FilledForm } from './FilledForm'

interface DraftServer<Answers> {
  /** Nothing when the server says nothing of it. */
  load(): Promise<Answers | undefined>
  save(answers: Answers): Promise<unknown>
  /** The server has them now. */
  kept(answers: Answers): void
}

/**
 * Saves a form when people leave it, and only if it changed. Nothing is taken back: what couldn't be saved stays on the
 * screen, and is saved at the next try.
 */
export class KeptDraft<Answers extends object> {
  readonly form: FilledForm<Answers>
  readonly #server: DraftServer<Answers>
  #saving?: Promise<void>
  isLoaded = false

  constructor(form: FilledForm<Answers>, server: DraftServer<Answers>) {
    this.form = form
    this.#server = server
    makeAutoObservable(this, { form: false }, { autoBind: true })
  }

  get isChanged() {
    return this.form.changes !== undefined
  }

  /** Tells later whether the server's words are still those of now: only then an answer to a question of now counts. */
  since(): () => boolean {
    const { held } = this.form
    return () => this.form.held === held
  }

  /** Fails when the server can't be asked. */
  async load(): Promise<void> {
    const isCurrent = this.since()
    const theirs = await this.#server.load()
    if (theirs && isCurrent()) this.take(theirs)
  }

  /** What the server has. A save that is running knows better. */
  take(theirs: Answers) {
    if (this.#saving) return
    this.form.merge(theirs)
    this.#keep()
  }

  #keep() {
    runInAction(() => {
      this.isLoaded = true
    })
    this.#server.kept(this.form.held)
  }

  /** Fails when that can't be done. One at a time; what was typed meanwhile is saved by the next one. */
  async save({ isWanted = false } = {}): Promise<void> {
    if (this.#saving) {
      await this.#saving.catch(() => {})
      return this.save({ isWanted })
    }
    if (!this.isChanged && !isWanted) return
    this.#saving = this.#save(isWanted).finally(() => {
      this.#saving = undefined
    })
    return this.#saving
  }

  async #save(isWanted: boolean): Promise<void> {
    // What was never read, or written on another phone meanwhile, isn't written over.
    const theirs = await this.#server.load()
    if (theirs) this.form.merge(theirs)
    if (this.isChanged || isWanted) await this.form.save(this.#server.save)
    this.#keep()
  }
}
