import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { NoAnswer } from '../requests/ApiResponse'

/**
 * A form as people fill it in, and what the servers have of it. It's saved as a whole, and may be filled in on two phones
 * at once: before it is saved, `merge` takes what the servers have by now.
 */
export class FilledForm<Answers extends object> {
  answers: Answers
  /** As the servers had them last. */
  saved: Answers
  /** Sent since then, and nobody knows whether they arrived. */
  sent?: Answers = undefined

  constructor(first: Answers) {
    this.answers = first
    this.saved = first
    makeAutoObservable(
      this,
      { answers: observableRef, saved: observableRef, sent: observableRef },
      { autoBind: true },
    )
  }

  /** Answers that the servers may not have. Who takes something back that may have arrived has changed it, too. */
  get changes(): Partial<Answers> | undefined {
    const { answers, saved, sent = saved } = this
    const keys = Object.keys(answers) as (keyof Answers)[]
    const changed = keys.filter(key => answers[key] !== saved[key] || answers[key] !== sent[key])
    return changed.length
      ? (Object.fromEntries(changed.map(key => [key, answers[key]])) as Partial<Answers>)
      : undefined
  }

  change(answers: Partial<Answers>) {
    this.answers = { ...this.answers, ...answers }
  }

  /** What follows from other answers is nobody's change. */
  fill(answers: Partial<Answers>) {
    this.saved = { ...this.saved, ...answers }
    this.change(answers)
  }

  /** What the servers have now. It may come from another phone: only what was changed here stays. */
  merge(theirs: Answers) {
    const { changes } = this
    this.saved = theirs
    this.sent = undefined
    this.answers = { ...theirs, ...changes }
  }

  async save(send: () => Promise<unknown>) {
    // What is typed meanwhile isn't saved yet.
    const { answers } = this
    const settle = (saved: Answers, sent?: Answers) => runInAction(() => Object.assign(this, { saved, sent }))
    try {
      await send()
    } catch (error) {
      if (error instanceof NoAnswer) settle(this.saved, answers)
      throw error
    }
    settle(answers)
  }
}
