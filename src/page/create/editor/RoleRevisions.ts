import { compareStructural as isSame, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { isRecord } from '../../../core/isRecord'
import { MINUTE } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import {
  type Answers,
  changesBetween,
  quickToExpert,
  readSteps,
  writeQuick,
} from '../../../services/roles/form/answers'
import { withTheirChoices } from '../../../services/roles/form/layout'
import type { CreationMode } from './RoleCreateModel'
import type { RoleCreateVM } from './RoleCreateVM'

/**
 * How long a submission without a response may still go through: a request times out after 30 seconds, but the server
 * may take longer.
 */
const OUTCOME_OPEN_FOR = 3 * MINUTE

/** The role before and after changes, as the expert form would submit it. */
export interface Revision {
  before: object
  after: object
  /** The form of a new role: each of the two has answers of its own. Undefined for an edit of the published role. */
  form?: CreationMode
  /** Time of a submission that has no response. */
  submittedAt?: number
}

/**
 * What this phone has saved and submitted of a role. A submission without a response may go through minutes later: it
 * closes the draft, and the next edit starts from the published role, which lacks what was saved meanwhile. All editors
 * of the role share the list, and it outlives the app.
 */
export class RoleRevisions {
  readonly #editor: RoleCreateVM
  readonly #isSameUser = UserCenter.since()

  constructor(editor: RoleCreateVM) {
    this.#editor = editor
  }

  get #name() {
    return `revisions ${this.#editor.model.characterNo}`
  }

  get list(): readonly Revision[] {
    return (UserCenter.waitingWords.left(this.#name) as Revision[] | undefined) ?? []
  }

  #keep(list: readonly Revision[]) {
    if (this.#isSameUser()) UserCenter.waitingWords.leave(this.#name, list.length ? list : undefined)
  }

  /** Returns what saving or submitting the form now would change. */
  of(mode: CreationMode, submittedAt?: number): Revision[] {
    const { isEdit, forms } = this.#editor.model
    const { known, answers } = forms[mode]
    const form = isEdit ? undefined : mode
    const after = this.#role(mode, answers)
    return known.map(before => ({ before: this.#role(mode, before), after, form, submittedAt }))
  }

  /** Changes of both forms that the server may lack. Those of the open form come last: its words are newer. */
  get unsaved(): Revision[] {
    const { forms, isQuickMode } = this.#editor.model
    const modes = isQuickMode ? (['expert', 'quick'] as const) : (['quick', 'expert'] as const)
    return modes.flatMap(mode => (forms[mode].changes ? this.of(mode) : []))
  }

  /** Whether words wait for the next edit. */
  get areWaiting(): boolean {
    return [...this.list, ...this.unsaved].some(
      ({ before, after, submittedAt }) =>
        !submittedAt && Object.keys(changesBetween(this.#editor.model.form!, before, after)).length > 0,
    )
  }

  add(revisions: readonly Revision[]) {
    if (revisions.length) this.#keep([...this.list, ...revisions])
  }

  /** Call once the server has responded to a submission. */
  answered(submission: readonly Revision[], isRefused: boolean) {
    const others = this.list.filter(revision => !submission.includes(revision))
    const published = isRefused ? [] : submission.map(revision => ({ ...revision, submittedAt: undefined }))
    this.#keep([...others, ...published])
  }

  /** A submission may still go through, perhaps one of an editor that has closed. */
  get isOnItsWay(): boolean {
    return this.list.some(({ submittedAt = 0 }) => Date.now() < submittedAt + OUTCOME_OPEN_FOR)
  }

  /** Call when the server has these words: forgets them, unless a submission may still close the draft. */
  settle(known = this.list) {
    if (!this.isOnItsWay) this.#keep(this.list.filter(revision => !known.includes(revision)))
  }

  /** Settles what is in the list now if the server confirms that the role's draft is open. */
  check() {
    const { list } = this
    const { publishing } = this.#editor
    const ask = async () => (await publishing.findOut()) === false && this.settle(list)
    if (list.length) background(ask(), 'ask whether the role was submitted')
  }

  /**
   * Restores our last values in the edit of a published role. Changes that the form had before the server's answers
   * were merged into it are passed as `unsaved`.
   */
  restore(unsaved: readonly Revision[] = []) {
    const { expert } = this.#editor.model.forms
    const saved = this.#lacking(this.list)
    runInAction(() => {
      expert.change(this.#lacking([...this.list, ...unsaved]))
      // An answer that is changed back counts as a change.
      if (Object.keys(saved).length) expert.sent = { ...expert.answers, ...saved }
    })
  }

  /**
   * Returns our last value of each answer for which the server has any value of the revisions. Other values come from
   * another phone, and stay.
   */
  #lacking(revisions: readonly Revision[]): Answers {
    const { form, forms } = this.#editor.model
    const read = (role: object) => readSteps(form!, role, {})
    const known: Answers[] = []
    const knownOf = (answers: Answers, role: Answers) =>
      Object.fromEntries(
        Object.entries(answers).filter(([key]) => known.some(one => isSame(one[key], role[key]))),
      )
    let ours: Answers = {}
    /** What our changes need beside them to be shown. */
    let others: Answers = {}
    /**
     * The last revision of each form of a new role. Example: the short form names it A, the long one B, then the short
     * one gets a setting. Its unconfirmed name A still differs from `before`, but isn't newer than B. Edits have one form.
     */
    const last: Partial<Record<CreationMode, object>> = {}
    for (const { before, after, form: mode } of revisions) {
      const [was, is] = [read(before), read(after)]
      // The form had shown our earlier changes, except where another phone had changed the answer, too.
      if (!mode) ours = Object.fromEntries(Object.keys(knownOf(ours, was)).map(key => [key, is[key]]))
      known.push(was, is)
      const changes = changesBetween(form!, (mode && last[mode]) ?? before, after)
      if (mode) last[mode] = after
      ours = { ...ours, ...changes }
      others = { ...others, ...withTheirChoices(form!, changes, is) }
    }
    const server = read(this.#role('expert', forms.expert.held))
    // Texts that the published role has are newer.
    const added = Object.entries(others).filter(([key, answer]) => isRecord(answer) || !server[key])
    return knownOf({ ...Object.fromEntries(added), ...ours }, server)
  }

  /** Returns the role as the expert form would submit it. */
  #role(mode: CreationMode, answers: Answers): object {
    const form = this.#editor.model.form!
    return this.#editor.drafts.expertBody(
      mode === 'quick' ? readSteps(form, quickToExpert(form, writeQuick(answers)), {}) : answers,
    )
  }
}
