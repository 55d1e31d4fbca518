import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { RecentWrite } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { chosenValue } from '../../../services/roles/form/answers'
import { FileTaskStatus } from '../../../services/roles/RoleCreateEnums'
import { toast, toastError, toastLoadError } from '../../../services/Toast'
import type { RoleCreateVM } from './RoleCreateVM'

const MOST_CHARACTERS = 250_000

interface Persona {
  characterProfile?: object
  dialogueStyle?: object
  status?: FileTaskStatus
  taskId?: number
}

/** Has the server write a persona from the user's notes. */
export class PersonaWriter {
  readonly #editor: RoleCreateVM
  customText = ''
  /** The notes that the persona in the form was written from. */
  usedText = ''
  /** `failed` offers a retry. */
  state: 'idle' | 'writing' | 'failed' = 'idle'
  #taskId = 0

  constructor(editor: RoleCreateVM) {
    this.#editor = editor
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Only for personas that follow the template. */
  get isOffered(): boolean {
    return chosenValue(this.#editor.model.forms.expert.answers.creativeMode) === 1
  }

  get notes() {
    const { customText, usedText } = this
    return { customText, usedText }
  }

  /** True if there are notes that no persona was written from yet. Drafts don't store notes. */
  get hasNotes(): boolean {
    return this.customText.trim() !== '' && this.customText !== this.usedText
  }

  onTextInput() {
    this.#editor.overlays.show({
      kind: 'text',
      value: () => this.customText,
      placeholder: t('roleCreate.input.custom_profile_placeholder'),
      onChangeText: text => this.setText(text),
    })
  }

  setText(text: string) {
    this.customText = text
  }

  /** Asks first, because a generated persona overwrites the form. */
  onTextGenerate() {
    if (this.customText.length > MOST_CHARACTERS) return toast(t('roleCreate.toast.text_too_long'))
    this.state = 'idle'
    this.#editor.overlays.show({ kind: 'persona' })
  }

  async onGenerateModalConfirm() {
    const { characterNo } = this.#editor.model
    this.state = 'writing'
    try {
      await ApiClient.mutate('/api/character/uploadCharacterTxtFile', {
        characterNo,
        inputType: 2,
        inputContext: this.customText,
        fileType: 2,
      })
      await ApiClient.mutate('/api/character/generateCharacterInfo', { characterNo })
    } catch (error) {
      toastError(error)
      runInAction(() => (this.state = 'idle'))
      return
    }
    // The dialog was closed during the request.
    if (this.state !== 'writing') return this.#cancel()
    // The server that is asked first may still tell how the persona before this one ended.
    const begun = new RecentWrite()
    begun.confirm()
    const ask = async (signal: AbortSignal) => {
      const url = '/api/character/queryCharacterInfo'
      const { data = {} } = await ApiClient.query<Persona>(url, { characterNo }, { signal })
      return this.applyPersona(begun.rejectsAsStale(() => true) ? { taskId: data.taskId } : data)
    }
    this.#editor.poller.poll('persona', ask).catch(toastLoadError)
  }

  /** Takes over the parts that are ready. Returns true when polling can end. */
  applyPersona({ status, taskId = 0, characterProfile = {}, dialogueStyle }: Persona): boolean {
    this.#taskId = taskId
    if (status === FileTaskStatus.Failed || status === FileTaskStatus.Cancel) this.state = 'failed'
    if (status !== FileTaskStatus.Success) return this.state === 'failed'
    const { drafts, checks, overlays, steps } = this.#editor
    // The dialogue style may be ready before the profile.
    const isWhole = Object.keys(characterProfile).length > 0
    drafts.takePersona({ dialogueStyle, ...(isWhole && { characterProfile }) })
    checks.updateInputErrors()
    if (!isWhole) return false
    steps.onExpandCharacterProfile()
    this.usedText = this.customText
    this.state = 'idle'
    this.#taskId = 0
    overlays.close()
    return true
  }

  onGenerateModalClose() {
    this.#editor.poller.stop('persona')
    this.state = 'idle'
    this.#editor.overlays.close()
    this.#cancel()
  }

  #cancel() {
    const taskId = this.#taskId
    this.#taskId = 0
    if (taskId > 0)
      background(ApiClient.mutate('/api/character/cancelCharacterInfoTask', { taskId }), 'cancel a persona')
  }
}
