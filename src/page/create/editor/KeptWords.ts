import { compareStructural as isSame } from 'mobx'
import type { DraftSource } from '../../../services/account/DraftStore'
import { UserCenter } from '../../../services/account/UserCenter'
import { type Answers, readSteps, type Steps } from '../../../services/roles/form/answers'
import type { DetailImages } from './DetailImages'
import type { PersonaWriter } from './PersonaWriter'
import type { CreationMode, WrittenAnswers } from './RoleCreateModel'
import type { RoleCreateVM } from './RoleCreateVM'

/** Words as older versions have stored them: what would have been submitted before and after they were typed. */
interface Revision {
  before: Steps
  after: Steps
}

/** What the phone keeps for the next time the role is opened, because no draft on the server has it, or none will soon. */
export class KeptWords {
  readonly #editor: RoleCreateVM
  readonly #isSameUser = UserCenter.since()
  readonly #waiting = UserCenter.drafts
  /** The answers of an edit, with words that have waited for it. */
  #restored?: Answers

  constructor(editor: RoleCreateVM) {
    this.#editor = editor
  }

  get writings(): DraftSource<unknown>[] {
    return [this.#older, this.#draftSource]
  }

  get #words() {
    const { model, persona, detailImages } = this.#editor
    return { answers: model.written, notes: persona.notes, prompts: detailImages.writtenPrompts }
  }

  /** Whether a request without a response may be a submission: that closes the drafts of both forms. */
  get #isUnheard() {
    const { status, forms } = this.#editor.model
    return status === 'sent' || forms.quick.sent.length > 0 || forms.expert.sent.length > 0
  }

  /** Input that no draft contains, or none may soon. */
  get #draftSource(): DraftSource<{
    answers?: WrittenAnswers
    /** Stored by older versions. */
    missed?: Answers
    unsure?: Revision[]
    notes?: PersonaWriter['notes']
    prompts?: DetailImages['writtenPrompts']
  }> {
    const editor = this.#editor
    return {
      name: () => `RoleCreatePage ${editor.model.characterNo}`,
      isReady: () => editor.model.status === 'ready' || editor.model.status === 'sent',
      read: () =>
        this.#isUnheard || editor.steps.loss || editor.detailImages.writtenPrompts ? this.#words : undefined,
      write: ({ answers, missed, unsure = [], notes, prompts }) => {
        const { model } = editor
        if (answers) model.restore(answers)
        this.#older.write(unsure)
        if (model.isEdit && missed) model.forms.expert.change(missed)
        Object.assign(editor.persona, notes)
        if (prompts) editor.detailImages.writePrompts(prompts)
        editor.checks.updateInputErrors()
        if (model.isEdit) this.#restored = model.forms.expert.answers
      },
    }
  }

  /** Words that an older version has kept for the next edit of a published role. */
  get #older(): DraftSource<Revision[]> {
    const editor = this.#editor
    return {
      ...this.#draftSource,
      name: () => `revisions ${editor.model.characterNo}`,
      read: () => undefined,
      write(revisions) {
        const { model } = editor
        if (!model.isEdit) return
        const read = (role: Steps) => readSteps(model.form!, role, {})
        for (const { before, after } of revisions) model.forms.expert.resume(read(after), [read(before)])
      },
    }
  }

  /**
   * Whether all words wait for the next time, and nobody is asked: behind the notice, and in an edit as long as the user
   * has only looked at it.
   */
  get isWaiting(): boolean {
    const { status, forms } = this.#editor.model
    return status === 'sent' || (this.#restored !== undefined && isSame(this.#restored, forms.expert.answers))
  }

  /** Call when the editor closes. */
  end() {
    if (this.isWaiting && !this.#editor.leaveGuard.isOpen) this.leave()
  }

  /** @param published the form whose answers the role has */
  leave(published?: CreationMode) {
    const { answers, ...others } = this.#words
    const left = { ...others, answers: { ...answers, ...(published && { [published]: undefined }) } }
    if (this.#isSameUser()) this.#waiting.leave(this.#draftSource.name(), left)
  }
}
