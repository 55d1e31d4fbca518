import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { ApiClient } from '../../../services/requests/ApiClient'
import { chosenValue } from '../../../services/roles/form/answers'
import { FileTaskStatus } from '../../../services/roles/RoleCreateEnums'
import { toast, toastError } from '../../../services/Toast'
import type { Watch } from '../../../services/Watch'
import type { FormChecks } from './FormChecks'
import type { Overlays } from './Overlays'
import type { RoleCreateModel } from './RoleCreateModel'
import type { RoleDrafts } from './RoleDrafts'

const MOST_CHARACTERS = 250_000

interface PersonaWriterHost {
  readonly model: RoleCreateModel
  readonly overlays: Overlays
  readonly checks: FormChecks
  readonly drafts: Pick<RoleDrafts, 'takePersona'>
  readonly watch: Watch
}

interface Persona {
  characterProfile?: object
  dialogueStyle?: object
  status?: FileTaskStatus
  taskId?: number
}

/** Has the servers write a whole persona out of somebody's notes. */
export class PersonaWriter {
  readonly #editor: PersonaWriterHost
  customText = ''
  /** The notes out of which the persona in the form was written. */
  usedText = ''
  /** `failed` offers another try. */
  state: 'idle' | 'writing' | 'failed' = 'idle'
  #taskId = 0

  constructor(editor: PersonaWriterHost) {
    this.#editor = editor
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** For a persona that follows the template. */
  get isOffered(): boolean {
    return chosenValue(this.#editor.model.forms.expert.answers.creativeMode) === 1
  }

  get notes() {
    const { customText, usedText } = this
    return { customText, usedText }
  }

  /** There are notes that nothing has come of yet. No draft keeps them. */
  get hasNotes(): boolean {
    return this.customText.trim() !== '' && this.customText !== this.usedText
  }

  onTextInput() {
    this.#editor.overlays.show({
      kind: 'text',
      value: this.customText,
      placeholder: t('roleCreate.input.custom_profile_placeholder'),
      onChangeText: text => this.setText(text),
    })
  }

  setText(text: string) {
    this.customText = text
  }

  /** What is in the form already will be written over: people decide. */
  onTextGenerate() {
    if (this.customText.length > MOST_CHARACTERS) return toast(t('roleCreate.toast.text_too_long'))
    this.state = 'idle'
    this.#editor.overlays.show({ kind: 'persona' })
  }

  async onGenerateModalConfirm() {
    const { characterNo } = this.#editor.model
    this.state = 'writing'
    try {
      await ApiClient.doPostRequest('/api/character/uploadCharacterTxtFile', {
        characterNo,
        inputType: 2,
        inputContext: this.customText,
        fileType: 2,
      })
      await ApiClient.doPostRequest('/api/character/generateCharacterInfo', { characterNo })
    } catch (error) {
      toastError(error)
      runInAction(() => {
        this.state = 'idle'
      })
      return
    }
    // Closed meanwhile.
    if (this.state !== 'writing') return this.#cancel()
    const ask = async (signal: AbortSignal) => {
      const url = '/api/character/queryCharacterInfo'
      const { data } = await ApiClient.doPostRequest<Persona>(url, { characterNo }, undefined, signal)
      return this.take(data ?? {})
    }
    this.#editor.watch.follow('persona', ask).catch(toastError)
  }

  /** Gives true when there is nothing more to wait for. */
  take({ status, taskId = 0, characterProfile = {}, dialogueStyle }: Persona): boolean {
    this.#taskId = taskId
    if (status === FileTaskStatus.Failed || status === FileTaskStatus.Cancel) this.state = 'failed'
    if (status !== FileTaskStatus.Success) return this.state === 'failed'
    const { model, drafts, checks, overlays } = this.#editor
    // How the role speaks may come before who it is.
    const isWhole = Object.keys(characterProfile).length > 0
    drafts.takePersona({ dialogueStyle, ...(isWhole && { characterProfile }) })
    checks.updateInputErrors()
    if (!isWhole) return false
    model.characterProfileExpanded = true
    this.usedText = this.customText
    this.state = 'idle'
    this.#taskId = 0
    overlays.close()
    return true
  }

  onGenerateModalClose() {
    this.#editor.watch.stop('persona')
    this.state = 'idle'
    this.#editor.overlays.close()
    this.#cancel()
  }

  #cancel() {
    const taskId = this.#taskId
    this.#taskId = 0
    if (taskId > 0)
      background(
        ApiClient.doPostRequest('/api/character/cancelCharacterInfoTask', { taskId }),
        'cancel a persona',
      )
  }
}
