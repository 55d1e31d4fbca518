import { compareStructural as isSame, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { isRecord } from '../../../core/isRecord'
import { MINUTE } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import { Refusal } from '../../../services/requests/ApiResponse'
import {
  type Answers,
  changesBetween,
  quickToExpert,
  readSteps,
  writeQuick,
} from '../../../services/roles/form/answers'
import { withTheirChoices } from '../../../services/roles/form/layout'
import { hasNews } from '../../../services/saved/FilledForm'
import type { CreationMode } from './RoleCreateModel'
import type { RoleCreateVM } from './RoleCreateVM'

/**
 * How long a submission without a response may still go through: a request times out after 30 seconds, but the server
 * may take longer.
 */
const OUTCOME_OPEN_FOR = 3 * MINUTE

/** The role before and after the user has typed, as the expert form would submit it. */
export interface Revision {
  before: object
  after: object
  /** Time of a submission that has no response. */
  submittedAt?: number
}

/**
 * What was typed on this phone, in whichever form, in that order. The next edit of the role has the last words for each
 * answer, unless the server has a value that this phone didn't know when they were typed: that is another phone's.
 *
 * A submission without a response may go through minutes later: it closes the draft, and the next edit starts from the
 * published role, which lacks what was saved meanwhile. All editors of the role share the list, and it outlives the app.
 */
export class RoleRevisions {
  readonly #editor: RoleCreateVM
  readonly #isSameUser = UserCenter.since()
  readonly #waiting = UserCenter.waitingWords
  /** Unsaved changes up to `#noted`. */
  #typed: readonly Revision[] = []
  #noted: Record<CreationMode, Answers> = { quick: {}, expert: {} }

  constructor(editor: RoleCreateVM) {
    this.#editor = editor
  }

  get #name() {
    return `revisions ${this.#editor.model.characterNo}`
  }

  get list(): readonly Revision[] {
    return (this.#waiting.left(this.#name) as Revision[] | undefined) ?? []
  }

  #keep(list: readonly Revision[]) {
    if (this.#isSameUser()) this.#waiting.leave(this.#name, list.length ? list : undefined)
  }

  get #leftName() {
    return `left expert draft ${this.#editor.model.characterNo}`
  }

  /**
   * Call when the user goes from the expert form to the quick one, whose publication closes the expert draft.
   *
   * @param seen the answers on the screen, and those they replace
   */
  leaveExpert(seen: readonly Answers[]) {
    const drafts = seen.map(answers => this.#role('expert', answers))
    if (this.#isSameUser()) this.#waiting.leave(this.#leftName, drafts)
  }

  /** Whether an expert draft has answers that it lacked when the user left it on this phone, or never has. */
  isContinued(draft: object): boolean {
    const left = (this.#waiting.left(this.#leftName) ?? []) as object[]
    // As this form would save it: first choices and what it can't show are no news.
    const read = (role: object) => this.#read(this.#role('expert', this.#read(role)))
    return hasNews(read(draft), [{}, ...left].map(read))
  }

  /** What has been typed and isn't saved. */
  get #changes(): Revision[] {
    const { forms } = this.#editor.model
    const latest = (['quick', 'expert'] as const).map(mode => ({
      before: this.#role(mode, this.#noted[mode]),
      after: this.#role(mode, forms[mode].answers),
    }))
    return [...this.#typed, ...latest.filter(({ before, after }) => !isSame(before, after))]
  }

  /** The same, after all that the server may have instead. */
  get unsaved(): Revision[] {
    const { forms, creationMode } = this.#editor.model
    const changes = this.#changes
    const known = forms[creationMode].known.map(answers => this.#role(creationMode, answers))
    return changes.length ? [...known.map(role => ({ before: role, after: role })), ...changes] : []
  }

  /**
   * Call before the user goes to the other form, whose words are newer, and before a save. Returns `unsaved`.
   *
   * @param typed replaces what has been typed, if the forms have changed otherwise
   */
  note(typed: readonly Revision[] = this.#changes): Revision[] {
    const { quick, expert } = this.#editor.model.forms
    this.#typed = typed
    this.#noted = { quick: quick.answers, expert: expert.answers }
    return this.unsaved
  }

  /** Merges the server's answers into a form. */
  merge(mode: CreationMode, theirs: Answers) {
    const typed = this.#changes
    const earlier = this.list.flatMap(({ before, after }) => [this.#read(before), this.#read(after)])
    this.#editor.model.forms[mode].merge(theirs, earlier)
    this.note(typed)
  }

  /** Whether words wait for the next edit. */
  get areWaiting(): boolean {
    const all = [...this.list, ...this.unsaved]
    const submitted = all.findIndex(({ submittedAt }) => submittedAt)
    return all.slice(submitted + 1).some(({ before, after }) => !isSame(before, after))
  }

  /** Call when these words are submitted, or wait for the next edit. */
  add(revisions: readonly Revision[]) {
    this.#typed = this.#typed.filter(revision => !revisions.includes(revision))
    this.#append(revisions)
  }

  /**
   * Adds what the list lacks: each retry has the same words. All that follows is added, too: words that were chosen over
   * another phone's have to stand behind them.
   */
  #append(revisions: readonly Revision[]) {
    const { list } = this
    const known = list.flatMap(({ before, after }) => [before, after])
    const isMissing = (revision: Revision) => {
      const { before, after, submittedAt } = revision
      const isChange = submittedAt || !isSame(before, after)
      return isChange ? !list.includes(revision) : !known.some(role => isSame(role, after))
    }
    const first = revisions.findIndex(isMissing)
    if (first >= 0) this.#keep([...list, ...revisions.slice(first)])
  }

  #forget(revisions: readonly Revision[]) {
    this.#keep(this.list.filter(revision => !revisions.includes(revision)))
  }

  /** Saves a form. Its words may reach the server without a response, and a submission may close that draft. */
  async save(mode: CreationMode, request: () => Promise<unknown>) {
    const typed = this.note()
    this.#append(typed)
    try {
      await this.#editor.model.forms[mode].save(request)
      this.#typed = this.#typed.filter(revision => !typed.includes(revision))
    } catch (error) {
      if (error instanceof Refusal) this.#forget(typed)
      throw error
    }
  }

  /** Call when the user leaves without saving: gives up what was saved without a response, too. */
  drop() {
    this.#forget(this.#typed)
  }

  /** Submits the open form. */
  async submit(request: () => Promise<unknown>) {
    const { creationMode, answers, forms } = this.#editor.model
    const typed = this.note()
    const role = this.#role(creationMode, answers)
    const submission = { before: role, after: role, submittedAt: Date.now() }
    this.add([...typed, submission])
    try {
      await forms[creationMode].save(request)
      this.#forget([submission])
    } catch (error) {
      if (error instanceof Refusal) {
        this.#forget([...typed, submission])
        this.#typed = [...typed, ...this.#typed]
      }
      throw error
    }
  }

  /** A submission may still go through, perhaps one of an editor that has closed. */
  get isOnItsWay(): boolean {
    return this.list.some(({ submittedAt = 0 }) => Date.now() < submittedAt + OUTCOME_OPEN_FOR)
  }

  /** Call when the server has these words: forgets them, unless a submission may still close the draft. */
  settle() {
    if (!this.isOnItsWay) this.#keep([])
  }

  /** Settles the list if the server confirms that the role's draft is open, and nothing was sent meanwhile. */
  check() {
    const { list } = this
    const { publishing } = this.#editor
    const ask = async () => (await publishing.findOut()) === false && this.list === list && this.settle()
    if (list.length) background(ask(), 'ask whether the role was submitted')
  }

  /**
   * Restores the last words in the edit of a published role.
   *
   * @param wins whether the unsaved ones also replace another phone's, which the user is told before the next save
   */
  restore(unsaved = this.#typed, wins = false) {
    const { expert } = this.#editor.model.forms
    const server = this.#role('expert', expert.held)
    const saved = this.#last(this.list, server)
    runInAction(() => {
      expert.change(this.#last([...this.list, ...unsaved], server))
      // An answer that is changed back counts as a change.
      if (Object.keys(saved).length) expert.known = [expert.held, { ...expert.answers, ...saved }]
      if (wins && unsaved[0]) expert.resume(this.#last(unsaved), [this.#read(unsaved[0].before)])
    })
    this.note()
  }

  /** Returns the last words for each answer; with `server` only where it has what was known when they were typed. */
  #last(revisions: readonly Revision[], server?: object): Answers {
    const form = this.#editor.model.form!
    const theirs = server && this.#read(server)
    const known: Answers[] = []
    const last: Answers = {}
    for (const { before, after } of revisions) {
      const is = this.#read(after)
      known.push(this.#read(before), is)
      const changes = changesBetween(form, before, after)
      for (const [key, answer] of Object.entries(withTheirChoices(form, changes, is))) {
        // Texts that only complete a card are older than those that are there.
        if (!(key in changes) && !isRecord(answer) && (key in last || theirs?.[key])) continue
        if (!theirs || known.some(one => isSame(one[key], theirs[key]))) last[key] = answer
      }
    }
    return last
  }

  #read(role: object): Answers {
    return readSteps(this.#editor.model.form!, role, {})
  }

  /** Returns the role as the expert form would submit it. */
  #role(mode: CreationMode, answers: Answers): object {
    const form = this.#editor.model.form!
    return this.#editor.drafts.expertBody(
      mode === 'quick' ? readSteps(form, quickToExpert(form, writeQuick(answers)), {}) : answers,
    )
  }
}
