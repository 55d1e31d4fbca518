import { compareStructural as isSame, makeAutoObservable, observableRef, runInAction } from 'mobx'
import type { DraftSource } from '../account/DraftStore'
import { Refusal } from '../requests/ApiResponse'
import { EditConflict } from './EditConflict'

/** Stored as JSON when the screen is left with unsaved changes. */
export interface FormState<Answers> {
  answers: Answers
  /** The server's answers, as last known, then those of requests without a response: it may have stored any of them. */
  known: readonly Answers[]
}

/** Merges an answer that was changed both here and on another phone. Without a function the local answer wins. */
type Merges<Answers> = {
  [Key in keyof Answers]?: (theirs: Answers[Key], ours: Answers[Key], before: Answers[Key]) => Answers[Key]
}

/** All keys of the given answers: JSON drops those that are undefined. */
const keysOf = <Answers extends object>(...all: readonly Answers[]) => [
  ...new Set(all.flatMap(answers => Object.keys(answers) as (keyof Answers)[])),
]

/** Servers store a text without the blanks around it, digits as a number, and may leave out what is empty. */
const bare = (answer: unknown) => {
  if (Array.isArray(answer) && !answer.length) return ''
  return typeof answer === 'object' && answer ? answer : String(answer || '').trim()
}
const isAlike = (one: unknown, other: unknown) => isSame(bare(one), bare(other))
const areAlike = <Answers extends object>(one: Answers, other: Answers) =>
  keysOf(one, other).every(key => isAlike(one[key], other[key]))
/** Whether an answer says more than the known ones; of a list, whether it has other items. */
const isNewAnswer = (answer: unknown, known: unknown[]) =>
  Array.isArray(answer)
    ? answer.some(item => !known.flat().some(one => isSame(one, item)))
    : Boolean(bare(answer)) && !known.some(one => isAlike(answer, one))

/**
 * A form that is saved as a whole, and may be edited on two phones at once. Call `merge` with the server's answers
 * before saving, so that changes from another phone aren't lost.
 */
export class SyncedForm<Answers extends object> implements FormState<Answers> {
  readonly #merges: Merges<Answers>
  /** The first of `known` comes from the server. */
  #isKnown = false
  /**
   * Answers from another phone that the next save would replace. Until the user has chosen, `serverAnswers` has the
   * older ones, so that a draft restored later is compared with them again.
   */
  #unseen: Partial<Answers> = {}
  /** What saves from here have replaced. A server that lags behind may still return it. */
  #replaced: readonly Answers[] = []
  /** The server's answers before each `fill` since the last save. The next save replaces them, too. */
  #unfilled: readonly Answers[] = []
  answers: Answers
  known: readonly Answers[]

  constructor(first: Answers, merges: Merges<Answers> = {}) {
    this.#merges = merges
    this.answers = first
    this.known = [first]
    makeAutoObservable(this, { answers: observableRef, known: observableRef }, { autoBind: true })
  }

  /** The server's answers, as last known. */
  get serverAnswers(): Answers {
    return this.known[0]!
  }

  /** The answers of requests without a response, or none yet. */
  get sent(): readonly Answers[] {
    return this.known.slice(1)
  }

  get state(): FormState<Answers> {
    return { answers: this.answers, known: this.known }
  }

  #hold(answers: Partial<Answers>) {
    this.known = [{ ...this.serverAnswers, ...answers }, ...this.sent]
  }

  /**
   * Answers that the server may not have; undefined if there are none. Includes answers that were changed back after a
   * request without a response.
   */
  get changes(): Partial<Answers> | undefined {
    const { answers, known } = this
    const changed = keysOf(answers, ...known).filter(key =>
      known.some(one => !isAlike(answers[key], one[key])),
    )
    return changed.length
      ? (Object.fromEntries(changed.map(key => [key, answers[key]])) as Partial<Answers>)
      : undefined
  }

  change(answers: Partial<Answers>) {
    this.answers = { ...this.answers, ...answers }
  }

  /** Sets answers derived from others; they don't count as changes. */
  fill(answers: Partial<Answers>) {
    this.#unfilled = [...this.#unfilled, this.serverAnswers]
    this.#hold(answers)
    this.change(answers)
  }

  /** Whether the server's answers say more than this form has seen. */
  hasRemoteChanges(theirs: Answers): boolean {
    const seen = [...this.known, ...this.#replaced]
    return (Object.keys(theirs) as (keyof Answers)[]).some(key =>
      isNewAnswer(
        theirs[key],
        seen.map(one => one[key]),
      ),
    )
  }

  /** Whether the server's answers are from before a save: then they say nothing. */
  isOutdated(theirs: Answers): boolean {
    return this.#replaced.some(answers => areAlike(theirs, answers))
  }

  /** Notes what the server had before it took these answers. */
  #replace(before: readonly Answers[], answers: Answers) {
    this.#replaced = [...this.#replaced, ...this.#unfilled, ...before].filter(one => !areAlike(one, answers))
    this.#unfilled = []
  }

  /** Takes over the server's current answers, except where the user has changed them here. */
  merge(theirs: Answers) {
    if (this.isOutdated(theirs)) return
    const { answers, known, serverAnswers } = this
    const keys = keysOf(theirs, answers, ...known)
    this.#isKnown = true
    this.#unseen = {}
    // The server's answers haven't changed, so requests without a response may still arrive.
    if (keys.every(key => isSame(theirs[key], serverAnswers[key]))) return
    // A save without a response has arrived after all.
    const arrived = known.findLastIndex(one => areAlike(one, theirs))
    if (arrived > 0) this.#replace(known.slice(0, arrived), theirs)
    const merged = { ...theirs }
    const held = { ...theirs }
    for (const key of keys) {
      const ours = answers[key]
      let older = theirs[key]
      for (const { [key]: before } of known) {
        if (isSame(ours, before)) continue
        const merge = isSame(merged[key], before) ? undefined : this.#merges[key]
        merged[key] = merge ? merge(merged[key], ours, before) : ours
        older = before
      }
      const seen = [ours, ...[...known, ...this.#replaced].map(one => one[key])]
      if (isSame(merged[key], ours) && isNewAnswer(theirs[key], seen)) {
        this.#unseen[key] = theirs[key]
        held[key] = older
      }
    }
    this.answers = merged
    this.known = [held]
  }

  /** Continues an earlier state with what the server has now. */
  restore({ answers, known }: FormState<Answers>) {
    const theirs = this.serverAnswers
    this.answers = answers
    this.known = known
    // Otherwise the server's answers are merged once they have loaded.
    if (this.#isKnown) this.merge(theirs)
  }

  /** Whether a save would replace answers from another phone of which the user doesn't know. */
  hasConflict(): boolean {
    const unseen = Object.entries(this.#unseen) as [keyof Answers, unknown][]
    return unseen.some(([key, theirs]) => !isSame(this.answers[key], theirs))
  }

  /** Call before a save that the user asks for. Throws `EditConflict` if `hasConflict`. */
  throwOnConflict() {
    if (!this.hasConflict()) return
    const unseen = { ...this.#unseen }
    throw new EditConflict(isReplaced => {
      if (!isReplaced) this.change(unseen)
      runInAction(() => this.#hold(unseen))
      this.#unseen = {}
    })
  }

  /** For the screen's `leaveGuard`, which stores unsaved answers and restores them. */
  draftSource(form: Pick<DraftSource<unknown>, 'name' | 'isReady'>): DraftSource<FormState<Answers>> {
    return { ...form, read: () => this.changes && this.state, write: this.restore }
  }

  /** @param cut shortens answers that are too long for the server; the rest stays unsaved */
  async save(send: (answers: Answers) => Promise<unknown>, cut = (answers: Answers) => answers) {
    // Answers typed during the request stay unsaved.
    const answers = cut(this.answers)
    // Set before the response, which never arrives if the app is closed meanwhile.
    const before = this.known
    const known = [...before, answers]
    this.known = known
    try {
      await send(answers)
    } catch (error) {
      if (error instanceof Refusal && this.known === known) runInAction(() => (this.known = before))
      throw error
    }
    this.#replace(before, answers)
    runInAction(() => {
      this.known = [answers]
      this.#isKnown = true
      this.#unseen = {}
    })
  }
}
