import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import type { Answers } from '../../../services/roles/form/answers'

/** One of the editor's two forms as it is filled in, and what the servers have of it. */
export class FilledForm {
  answers: Answers = {}
  /** As the servers had them last. */
  saved = this.answers
  /** Sent since then, and nobody knows whether they arrived. */
  #sent?: Answers

  constructor() {
    makeAutoObservable(this, { answers: observableRef, saved: observableRef }, { autoBind: true })
  }

  /** Answers that the servers may not have. Who takes something back that may have arrived has changed it, too. */
  get changes(): Answers | undefined {
    const { answers, saved } = this
    const sent = this.#sent ?? saved
    const changed = Object.entries(answers).filter(
      ([key, answer]) => answer !== saved[key] || answer !== sent[key],
    )
    return changed.length ? Object.fromEntries(changed) : undefined
  }

  change(answers: Answers) {
    this.answers = { ...this.answers, ...answers }
  }

  /** What follows from other answers is nobody's change. */
  fill(answers: Answers) {
    this.saved = { ...this.saved, ...answers }
    this.change(answers)
  }

  /** What the servers have now. It may come from another phone: only what was changed here stays. */
  merge(theirs: Answers) {
    const { changes } = this
    this.saved = theirs
    this.#sent = undefined
    this.answers = { ...theirs, ...changes }
  }

  async save(send: () => Promise<unknown>) {
    // What is typed meanwhile isn't saved yet.
    const { answers } = this
    try {
      await send()
    } catch (error) {
      if (error instanceof NoAnswer) this.#sent = answers
      throw error
    }
    runInAction(() => {
      this.saved = answers
      this.#sent = undefined
    })
  }
}
