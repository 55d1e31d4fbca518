import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { NoAnswer } from '../requests/ApiResponse'

/**
 * A form as people fill it in, and what the servers have of it. It's saved as a whole, and may be filled in on two phones
 * at once: before it is saved, `merge` takes what the servers have by now.
 */
export class FilledForm<Answers extends object> {
  answers: Answers
  /** As the servers have them, as far as is known. */
  held: Answers
  /** What was sent last, while nobody knows whether it arrived. */
  sent?: Answers = undefined

  constructor(first: Answers) {
    this.answers = first
    this.held = first
    makeAutoObservable(
      this,
      { answers: observableRef, held: observableRef, sent: observableRef },
      { autoBind: true },
    )
  }

  /** Answers that the servers may not have. Who takes something back that may have arrived has changed it, too. */
  get changes(): Partial<Answers> | undefined {
    const { answers, held, sent = held } = this
    const keys = Object.keys(answers) as (keyof Answers)[]
    const changed = keys.filter(key => answers[key] !== held[key] || answers[key] !== sent[key])
    return changed.length
      ? (Object.fromEntries(changed.map(key => [key, answers[key]])) as Partial<Answers>)
      : undefined
  }

  change(answers: Partial<Answers>) {
    this.answers = { ...this.answers, ...answers }
  }

  /** What follows from other answers is nobody's change. */
  fill(answers: Partial<Answers>) {
    this.held = { ...this.held, ...answers }
    this.change(answers)
  }

  /** What the servers have now. It may come from another phone: only what was changed here stays. */
  merge(theirs: Answers) {
    const { changes } = this
    this.held = theirs
    this.sent = undefined
    this.answers = { ...theirs, ...changes }
  }

  async save(send: () => Promise<unknown>) {
    // What is typed meanwhile isn't saved yet.
    const { answers } = this
    try {
      await send()
    } catch (error) {
      if (error instanceof NoAnswer)
        runInAction(() => {
          this.sent = answers
        })
      throw error
    }
    runInAction(() => {
      this.held = answers
      this.sent = undefined
    })
  }
}
