import { makeAutoObservable, observableRef } from 'mobx'
import type { PickableVoice } from '../../../components/voices/voicePick'
import { background } from '../../../core/background'
import { LatestTask } from '../../../core/LatestTask'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import {
  getDialogueLanguageLabel,
  getDialogueVoiceLanguageOptions,
  getVoiceLanguageEmptyText,
  isSupportedVoiceLanguage,
  resolveDefaultVoiceLanguage,
} from '../../../services/dialogue/DialogueLanguage'
import { VoiceStatus } from '../../../services/roles/RoleCreateEnums'
import { toastError } from '../../../services/Toast'
import { reuseSignedUrls } from '../../../services/values/signedUrls'
import {
  type CloneVoice,
  fetchAppVoices,
  fetchOwnVoices,
  type TtsVoice,
} from '../../../services/voices/Voice'
import type { Overlays } from './Overlays'
import type { CreationMode, RoleCreateModel } from './RoleCreateModel'

const LANGUAGE = 'dialogueVoiceLanguage'

/** The role's voice and its spoken language, which the voice has to support. */
export class RoleVoices {
  readonly #model: RoleCreateModel
  readonly #overlays: Overlays
  readonly #asking = new LatestTask()
  soundList: TtsVoice[] = []
  cloneVoiceList: CloneVoice[] = []
  #areLoaded = false
  /** Key of the field that the picker is open for. */
  #key = 'voice'

  constructor(model: RoleCreateModel, overlays: Overlays) {
    this.#model = model
    this.#overlays = overlays
    makeAutoObservable(this, { soundList: observableRef, cloneVoiceList: observableRef }, { autoBind: true })
  }

  /** Failures show no message: opening the picker loads the lists again. */
  load() {
    background(this.#loadAll(), 'load the voices')
  }

  async #loadAll() {
    await Promise.all([this.#loadSounds(), this.loadClones()])
    this.#areLoaded = true
  }

  /** Reloads missing lists: without them a chosen voice appears as none. */
  findAgain() {
    if (this.#model.answers.voice && !this.current) this.load()
  }

  async #loadSounds() {
    this.takeLists({ soundList: await fetchAppVoices() })
  }

  async loadClones() {
    await this.#asking.run(
      () => fetchOwnVoices(VoiceStatus.Success),
      (voices = []) => this.takeLists({ cloneVoiceList: voices }),
    )
  }

  takeLists(lists: Partial<Pick<RoleVoices, 'soundList' | 'cloneVoiceList'>>) {
    // A sample that plays in the picker would begin anew.
    Object.assign(this, reuseSignedUrls(lists, [this.soundList, this.cloneVoiceList]))
    this.ensureVoiceLanguageDefault()
  }

  find = (id: unknown): PickableVoice | undefined =>
    id ? [...this.soundList, ...this.cloneVoiceList].find(({ ttsValue }) => ttsValue === id) : undefined

  get current(): PickableVoice | undefined {
    return this.find(this.#model.answers.voice)
  }

  /** Id of the voice that is preselected in the picker. */
  get picked(): string {
    return String(this.#model.answers[this.#key] ?? '')
  }

  async onVoice(key: string) {
    this.#key = key
    try {
      // The picker opens in the list of the current voice, and plays it.
      if (this.#areLoaded && (!this.picked || this.find(this.picked))) this.load()
      else await this.#overlays.showWhile(() => this.#loadAll())
      this.#overlays.show({ kind: 'voices' })
    } catch (error) {
      toastError(error)
    }
  }

  setSound({ ttsValue, supportedLanguages }: PickableVoice) {
    const { answers } = this.#model
    const spoken = String(answers[LANGUAGE] ?? '')
    const isKept = answers[this.#key] === ttsValue && isSupportedVoiceLanguage(supportedLanguages, spoken)
    this.#model.forms[this.#model.creationMode].change({
      [this.#key]: ttsValue,
      [LANGUAGE]: isKept ? spoken : resolveDefaultVoiceLanguage(supportedLanguages),
    })
  }

  async onRefreshCloneVoice() {
    await this.#overlays.showWhile(this.loadClones).catch(toastError)
  }

  onCreateCloneVoice = () => Router.gotoPage('MyVoicePage')

  /** Sets a missing language. Called after voices and after answers were loaded, because they arrive in any order. */
  ensureVoiceLanguageDefault(mode: CreationMode = this.#model.creationMode) {
    const { answers, fill } = this.#model.forms[mode]
    if (!answers.voice || answers[LANGUAGE]) return
    const language = resolveDefaultVoiceLanguage(this.find(answers.voice)?.supportedLanguages)
    if (language) fill({ [LANGUAGE]: language })
  }

  get languageOptions() {
    return getDialogueVoiceLanguageOptions(this.current?.supportedLanguages)
  }

  get languageLabel(): string {
    const language = String(this.#model.answers[LANGUAGE] ?? '')
    if (!language) return ''
    const isSpoken = isSupportedVoiceLanguage(this.current?.supportedLanguages, language)
    return (
      getDialogueLanguageLabel(language) + (isSpoken ? '' : t('roleCreate.actionsheet.voice_unavailable'))
    )
  }

  /** Why no language can be chosen; empty if one can. */
  get languageHint(): string {
    if (!this.#model.answers.voice) return t('roleCreate.actionsheet.voice_empty')
    return getVoiceLanguageEmptyText(this.current?.supportedLanguages)
  }
}
