import { compareStructural as isSame, makeAutoObservable, observableRef, runInAction } from 'mobx'
import { t } from '../../i18n/KeyedI18n'
import type { Writing } from '../account/WaitingWords'
import { Refusal } from '../requests/ApiResponse'

/** A form's answers and the server's. Stored as JSON when the screen is left with unsaved changes. */
interface FormState<Answers> {
  answers: Answers
  /** The server's answers, as last known. */
  held: Answers
  /** The answers of the last request that has no response, or none yet: the server may have stored them. */
  sent?: Answers
}

/** Merges an answer that was changed both here and on another phone. Without a function the local answer wins. */
type Merges<Answers> = {
  [Key in keyof Answers]?: (theirs: Answers[Key], ours: Answers[Key], before: Answers[Key]) => Answers[Key]
}

/** Nobody misses blanks around a text. */
const bare = (answer: unknown) => (typeof answer === 'string' ? answer.trim() : answer)
const isBlank = (answer: unknown) => !bare(answer) || (Array.isArray(answer) && !answer.length)
/** Servers store digits that somebody has typed as a number. */
const isAlike = (one: unknown, other: unknown) =>
  isSame(bare(one), bare(other)) || (typeof one === 'number' && String(one) === bare(other))

/** Formats stored by older app versions: other field names, or only the changed answers. */
type OlderState<Answers> = { written: Answers; before: Answers; sent?: Answers } | Partial<Answers>

function readState<Answers extends object>(stored: FormState<Answers> | OlderState<Answers>) {
  if ('held' in stored) return stored
  if (!('written' in stored)) return { answers: stored as Answers, held: {} as Answers }
  const { written: answers, before: held, sent } = stored
  return { answers, held, sent }
}

/**
 * A form that is saved as a whole, and may be edited on two phones at once. Call `merge` with the server's answers
 * before saving, so that changes from another phone aren't lost.
 */
export class FilledForm<Answers extends object> implements FormState<Answers> {
  readonly #merges: Merges<Answers>
  /** `held` comes from the server. */
  #isKnown = false
  /** Answers that were also changed on another phone, to something else: the next save replaces them. */
  readonly #contested = new Set<keyof Answers>()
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

  /**
   * Answers that the server may not have; undefined if there are none. Includes answers that were changed back after a
   * request without a response.
   */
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

  /** The server's answers, as far as this phone knows: it may have stored those of a request without a response. */
  get known(): Answers[] {
    return this.sent ? [this.held, this.sent] : [this.held]
  }

  /** Restores changes from a draft. `known` is from the same time; older drafts lack it. */
  resume(changes: Partial<Answers>, known: Partial<Answers>[] = [this.answers]) {
    for (const key of Object.keys(changes) as (keyof Answers)[])
      this.#contest(key, this.answers[key], [changes, ...known])
    this.change(changes)
  }

  /** Sets answers derived from others; they don't count as changes. */
  fill(answers: Partial<Answers>) {
    this.held = { ...this.held, ...answers }
    this.change(answers)
  }

  /**
   * Takes over the server's current answers, except where the user has changed them here.
   *
   * @param areOurs they may be older answers from this phone, which nobody misses
   */
  merge(theirs: Answers, areOurs = false) {
    const wasKnown = this.#isKnown
    this.#isKnown = true
    // The server's answers haven't changed, so the request in `sent` may still arrive.
    if (isSame(theirs, this.held)) return
    this.answers = this.#over(theirs, this)
    // The first answers show no change either.
    if (!wasKnown || areOurs) this.#contested.clear()
    this.held = theirs
    this.sent = undefined
  }

  /**
   * Call before a save that the user asks for. Throws if it would replace what was changed on another phone; only once,
   * so that the next save goes on.
   */
  warnOfLoss() {
    const isLoss = [...this.#contested].some(key => !isSame(this.answers[key], this.held[key]))
    this.#contested.clear()
    if (isLoss) throw new Error(t('common.text.changed_elsewhere'))
  }

  /** For the screen's `wayOut`, which stores unsaved answers and restores them. */
  writing(form: Pick<Writing<unknown>, 'name' | 'isReady'>): Writing<FormState<Answers>> {
    return {
      ...form,
      read: () => {
        const { answers, held, sent } = this
        return this.changes && { answers, held, sent }
      },
      write: stored => {
        const state = readState(stored)
        if (!this.#isKnown && Object.keys(state.held).length) {
          // Restored before the server's answers have loaded: `merge` compares them with those of the draft.
          this.#isKnown = true
          this.answers = { ...this.answers, ...state.answers }
          this.held = { ...this.held, ...state.held }
        } else this.answers = this.#over(this.answers, state)
        if (isSame(state.held, this.held)) this.sent = state.sent
      },
    }
  }

  /**
   * Returns `theirs`, with the answers that were changed in the given state. Remembers which of them replace newer ones
   * from another phone.
   */
  #over(theirs: Answers, { answers, held, sent = held }: FormState<Answers>): Answers {
    const merged = { ...theirs }
    for (const key of Object.keys(answers) as (keyof Answers)[]) {
      for (const before of [held, sent]) {
        if (isSame(answers[key], before[key])) continue
        const merge = isSame(merged[key], before[key]) ? undefined : this.#merges[key]
        merged[key] = merge ? merge(merged[key], answers[key], before[key]) : answers[key]
      }
      if (isSame(merged[key], answers[key])) this.#contest(key, theirs[key], [answers, held, sent])
    }
    return merged
  }

  /** Remembers an answer that is about to replace `theirs`, unless this phone knew them. */
  #contest(key: keyof Answers, theirs: unknown, known: Partial<Answers>[]) {
    if (isBlank(theirs) || known.some(answers => isAlike(theirs, answers[key]))) return
    this.#contested.add(key)
  }

  /** @param cut shortens answers that are too long for the server; the rest stays unsaved */
  async save(send: (answers: Answers) => Promise<unknown>, cut = (answers: Answers) => answers) {
    const { sent } = this
    // Answers typed during the request stay unsaved.
    const answers = cut(this.answers)
    // Set before the response, which never arrives if the app is closed meanwhile.
    this.sent = answers
    try {
      await send(answers)
    } catch (error) {
      if (error instanceof Refusal && this.sent === answers) runInAction(() => (this.sent = sent))
      throw error
    }
    runInAction(() => {
      this.held = answers
      this.sent = undefined
      this.#isKnown = true
      this.#contested.clear()
    })
  }
}
