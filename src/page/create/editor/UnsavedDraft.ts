import type { DraftSource } from '../../../services/account/DraftStore'
import { UserCenter } from '../../../services/account/UserCenter'
import { type Answers, renewed } from '../../../services/roles/form/answers'
import { EXPERT_STEPS } from '../../../services/roles/form/RoleForm'
import { unsavedDraftKey } from '../../../services/roles/works'
import type { FormState } from '../../../services/saved/SyncedForm'
import type { DetailImages } from './DetailImages'
import type { PersonaWriter } from './PersonaWriter'
import type { CreationMode } from './RoleCreateModel'
import type { RoleCreateVM } from './RoleCreateVM'

interface Words extends Record<CreationMode, FormState<Answers>> {
  creationMode: CreationMode
  notes: PersonaWriter['notes']
  prompts: DetailImages['writtenPrompts']
}

/** What the server lacks of a draft. The phone keeps it until the same draft is opened again. */
export class UnsavedDraft implements DraftSource<Words> {
  readonly #editor: RoleCreateVM
  readonly #waiting = UserCenter.drafts

  constructor(editor: RoleCreateVM) {
    this.#editor = editor
  }

  name = () => {
    const { characterNo, isEdit } = this.#editor.model
    return unsavedDraftKey(characterNo, isEdit)
  }

  isReady = () => ['ready', 'sent'].includes(this.#editor.model.status)

  read = () => {
    const { model, steps, persona, detailImages } = this.#editor
    const { notes } = persona
    const { writtenPrompts: prompts } = detailImages
    if (!steps.loss && !prompts) return
    const { creationMode, forms } = model
    return { creationMode, quick: forms.quick.state, expert: forms.expert.state, notes, prompts }
  }

  write = ({ creationMode, notes, prompts, ...states }: Words) => {
    const { model, persona, detailImages, checks } = this.#editor
    const form = model.form!
    const cards = { quick: form.quickMode, expert: EXPERT_STEPS.flatMap(step => form[step]) }
    for (const mode of ['quick', 'expert'] as const) {
      const { answers, known } = states[mode]
      const read = (answers: Answers) => renewed(cards[mode], answers)
      model.forms[mode].restore({ answers: read(answers), known: known.map(read) })
    }
    model.openForm(creationMode)
    Object.assign(persona, notes)
    if (prompts) detailImages.writePrompts(prompts)
    checks.updateInputErrors()
  }

  /** Call when the editor closes without a save. */
  leave() {
    if (this.#editor.model.isSameUser()) this.#waiting.leave(this.name(), this.read())
  }
}
