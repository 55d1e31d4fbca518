import { compareStructural as isSame, makeAutoObservable, observableRef, runInAction } from 'mobx'
import type { Writing } from '../account/WaitingWords'
import { Refusal } from '../requests/ApiResponse'

/** A form and what the servers have of it. While people are away it may wait on the phone, as JSON. */
interface FormState<Answers> {
  answers: Answers
  /** As the servers have them, as far as is known. */
  held: Answers
  /** The last answers whose request got no reply: the servers may have them. */
  sent?: Answers
}

/** Combines an answer that was changed both here and on another phone. Without one the answer of here stays. */
type Merges<Answers> = {
  [Key in keyof Answers]?: (theirs: Answers[Key], ours: Answers[Key], before: Answers[Key]) => Answers[Key]
}

/** Shapes that older apps have stored: other names, or changed answers alone. */
type OlderState<Answers> = { written: Answers; before: Answers; sent?: Answers } | Partial<Answers>

function readState<Answers extends object>(stored: FormState<Answers> | OlderState<Answers>) {
  if ('held' in stored) return stored as FormState<Answers>
  if (!('written' in stored)) return { answers: stored as Answers, held: {} as Answers }
  const { written: answers, before: held, sent } = stored
  return { answers, held, sent }
}

/**
 * A form as people fill it in, and what the servers have of it. It's saved as a whole, and may be filled in on two phones
 * at once: before it is saved, `merge` takes what the servers have by now.
 */
export class FilledForm<Answers extends object> implements FormState<Answers> {
  readonly #merges: Merges<Answers>
  answers: Answers
  held: Answers
  sent?: Answers = undefined

  constructor(first: Answers, merges: Merges<Answers> = {}) {
    this.#merges = merges
    this.answers = first
    this.held = first
    makeAutoObservable(
      this,
      { answers: observableRef, held: observableRef, sent: observableRef },
      { autoBind: true },
    )
  }

  /** Answers that the servers may not have. One that may have arrived and was taken back since counts as changed. */
  get changes(): Partial<Answers> | undefined {
    const { answers, held, sent = held } = this
    const keys = Object.keys(answers) as (keyof Answers)[]
    const changed = keys.filter(key => !isSame(answers[key], held[key]) || !isSame(answers[key], sent[key]))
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
    // `sent` may still arrive.
    if (isSame(theirs, this.held)) return
    this.answers = this.#over(theirs, this)
    this.held = theirs
    this.sent = undefined
  }

  /** For the way out of a screen. */
  writing(form: Pick<Writing<unknown>, 'name' | 'isReady'>): Writing<FormState<Answers>> {
    return {
      ...form,
      read: () => {
        const { answers, held, sent } = this
        return this.changes && { answers, held, sent }
      },
      write: stored => {
        const state = readState(stored)
        this.answers = this.#over(this.answers, state)
        if (isSame(state.held, this.held)) this.sent = state.sent
      },
    }
  }

  /** Puts what was changed in a form over `theirs`. */
  #over(theirs: Answers, { answers, held, sent = held }: FormState<Answers>): Answers {
    const merged = { ...theirs }
    for (const key of Object.keys(answers) as (keyof Answers)[])
      for (const before of [held, sent]) {
        if (isSame(answers[key], before[key])) continue
        const merge = isSame(merged[key], before[key]) ? undefined : this.#merges[key]
        merged[key] = merge ? merge(merged[key], answers[key], before[key]) : answers[key]
      }
    return merged
  }

  async save(send: (answers: Answers) => Promise<unknown>) {
    // What is typed meanwhile isn't saved yet.
    const { answers } = this
    try {
      await send(answers)
    } catch (error) {
      if (!(error instanceof Refusal))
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
