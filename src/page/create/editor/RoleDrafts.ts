import { makeAutoObservable, runInAction } from 'mobx'
import { showSaveError } from '../../../components/dialogs/LeaveGuard'
import { AsyncLock } from '../../../core/AsyncLock'
import { isRecord } from '../../../core/isRecord'
import { isDamaged, parseJson } from '../../../core/parseJson'
import { SECOND } from '../../../core/time'
import { withTimeout } from '../../../core/withTimeout'
import { t } from '../../../i18n/KeyedI18n'
import { untilReplicated } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { isRefusal, NoAnswer } from '../../../services/requests/ApiResponse'
import {
  type Answers,
  firstAnswers,
  readQuick,
  readSteps,
  type Steps,
  writeQuick,
  writeStep,
} from '../../../services/roles/form/answers'
import { EXPERT_STEPS, type ExpertStep } from '../../../services/roles/form/RoleForm'
import { AppearanceImageType, OperatorSource, PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { errorText, toast, toastLong } from '../../../services/Toast'
import { type QuickDraft, queryQuickDraft } from './quickDraft'
import type { CreationMode } from './RoleCreateModel'
import type { RoleCreateVM } from './RoleCreateVM'

const NO_EXPERT_DRAFT = 10505

/** Time limit for finding out whether the role was submitted. Leaving asks up to twice within 8 seconds. */
const CHECK_TIMEOUT = 2 * SECOND

interface RoleRecord {
  characterFileList?: { appearanceImageType?: number; fileUrl?: string }[]
  /** JSON of the saved steps. */
  snapshot?: string
  publishStatus?: number
  operatorSource?: number
}

/** Resolves with undefined if the role has no expert draft. Rejects if the draft is damaged. */
export async function queryExpertDraft(characterNo: string): Promise<RoleRecord | undefined> {
  try {
    const question = { characterNo, characterType: 1 }
    const path = '/api/character/getSelfCharacterDetail'
    const { data } = await ApiClient.query<RoleRecord>(path, question)
    // Otherwise an empty form would overwrite the draft.
    if (isDamaged(data?.snapshot)) throw new Error('')
    return data
  } catch (error) {
    if (!isRefusal(error, NO_EXPERT_DRAFT)) throw error
  }
}

/**
 * Call after creating the draft of a published role. Resolves once the server has it: one that lags behind would open
 * the closed draft that the role was published from.
 */
export async function awaitDraft(characterNo: string, source: OperatorSource) {
  await untilReplicated(async () => (await queryExpertDraft(characterNo))?.operatorSource === source)
}

/** Returns the address of the full-body picture. */
export const fullBodyOf = (record?: RoleRecord) =>
  record?.characterFileList?.find(file => file.appearanceImageType === AppearanceImageType.FullBody)?.fileUrl

/** Returns the mode in which the draft was last saved. */
const modeOf = ({ hasQuickDraft, createMode = -1 }: QuickDraft) =>
  hasQuickDraft ? (['expert', 'quick'] as const)[createMode] : undefined

/** The server's drafts of an unfinished role, one for each mode. */
export class RoleDrafts {
  readonly #editor: RoleCreateVM
  /** Runs one save at a time: each first merges the server's draft, which another save may be changing. */
  readonly #saving = new AsyncLock()

  constructor(editor: RoleCreateVM) {
    this.#editor = editor
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Loads both drafts into the form. Rejects if one can't be loaded; then nothing may be saved over it. */
  async load() {
    const { characterNo } = this.#editor.model
    if (!characterNo) return
    const [record, quick] = await Promise.all([queryExpertDraft(characterNo), queryQuickDraft(characterNo)])
    runInAction(() => {
      this.#takeQuick(quick)
      if (record) this.#takeRecord(record)
    })
  }

  #takeQuick(draft: QuickDraft) {
    const { model, portrait } = this.#editor
    portrait.applyDraft(draft)
    this.#merge('quick', this.#readQuick(draft))
    const mode = modeOf(draft)
    if (mode) model.openForm(mode)
  }

  /** Resolves with the mode in which any phone has saved the role last. */
  async latestMode() {
    return modeOf(await queryQuickDraft(this.#editor.model.characterNo))
  }

  /**
   * Opens the other mode if another phone has continued the role there, and says so; closes the editor if the role was
   * submitted since. Resolves with whether the user has to look first.
   *
   * @param mayGo asked once the server has answered: the user may have begun to write here
   */
  async switchIfEditedElsewhere(mode: CreationMode | undefined, mayGo = () => true): Promise<boolean> {
    const { model, outfits, overlays, publishing, steps } = this.#editor
    if (!model.hasQuickForm || !mode || mode === model.creationMode) return false
    if (!(await this.#isContinued(mode))) return false
    if (await publishing.closeIfSubmitted()) return true
    if (!mayGo()) return false
    // An open text belongs to the form that is left.
    overlays.close()
    await this.#saving.synchronized(() => this.load())
    toastLong(t('roleCreate.toast.continued_elsewhere'))
    // The form that is left may have been saved last.
    if (model.creationMode === mode) steps.onStep(0)
    else steps.switchMode(mode)
    await outfits.reqClothList()
    return true
  }

  /** Whether a form that isn't open here has answers on the server that this editor hasn't loaded. */
  async #isContinued(mode: CreationMode): Promise<boolean> {
    const { characterNo, forms } = this.#editor.model
    const theirs =
      mode === 'expert'
        ? this.#readExpert((await queryExpertDraft(characterNo)) ?? {})
        : this.#readQuick(await queryQuickDraft(characterNo))
    return theirs !== undefined && forms[mode].hasRemoteChanges(theirs)
  }

  // What a draft lacks is always read alike: otherwise an older one, from a server that lags behind, isn't recognised.

  #readQuick({ hasQuickDraft, quickMode = {} }: QuickDraft): Answers | undefined {
    const cards = this.#editor.model.form!.quickMode
    if (hasQuickDraft && Object.keys(quickMode).length)
      return readQuick(cards, quickMode, firstAnswers(cards))
  }

  #readExpert({ snapshot }: RoleRecord): Answers | undefined {
    const form = this.#editor.model.form!
    const steps = parseJson(snapshot)
    const first = firstAnswers(EXPERT_STEPS.flatMap(step => form[step]))
    if (isRecord(steps)) return readSteps(form, steps, first)
  }

  #merge(mode: CreationMode, theirs?: Answers) {
    if (!theirs) return
    this.#editor.model.forms[mode].merge(theirs)
    this.#editor.voices.ensureVoiceLanguageDefault(mode)
  }

  #takeRecord(record: RoleRecord) {
    const { model, checks } = this.#editor
    const { publishStatus, operatorSource } = record
    model.hasExpertDraft = Object.keys(record).length > 0
    model.publishStatus = publishStatus ?? PublishStatus.All
    model.operatorSource = operatorSource ?? OperatorSource.Unknown
    // Copied and published roles already have outfits, which quick mode doesn't support.
    if (operatorSource !== OperatorSource.Create) model.openForm('expert')
    model.fullBodyImageUrl = fullBodyOf(record) || model.fullBodyImageUrl
    this.#merge('expert', this.#readExpert(record))
    checks.updateInputErrors()
  }

  /**
   * Merges the server's draft into the form, so that saving and publishing don't overwrite changes from another phone.
   */
  mergeServerDraft(mode: CreationMode = this.#editor.model.creationMode): Promise<void> {
    return this.#saving.synchronized(() => this.#mergeServerDraft(mode))
  }

  async #mergeServerDraft(mode: CreationMode) {
    const { model, portrait } = this.#editor
    const { characterNo } = model
    if (!characterNo) return
    if (mode === 'expert') {
      const record = await queryExpertDraft(characterNo)
      return runInAction(() => this.#merge('expert', this.#readExpert(record ?? {})))
    }
    const draft = await queryQuickDraft(characterNo)
    const { originDialogueClothingImage: picture } = draft
    runInAction(() => {
      if (picture && picture !== portrait.quickDialogueClothingImage) portrait.applyDraft(draft)
      this.#merge('quick', this.#readQuick(draft))
    })
  }

  /**
   * Takes over a generated persona. It replaces the answers on the current step, as the user was told; answers that
   * aren't visible there change only if the persona contains them.
   */
  takePersona(steps: Steps) {
    const { model, voices } = this.#editor
    const { expert } = model.forms
    const seen = new Set(model.cards.flatMap(({ fields }) => fields.map(({ key }) => key)))
    expert.change(readSteps(model.form!, steps, expert.answers, ({ key }) => !seen.has(key)))
    voices.ensureVoiceLanguageDefault('expert')
  }

  /** Returns the request body with the answers of the expert form. */
  expertBody() {
    const { model, prices } = this.#editor
    const { answers } = model.forms.expert
    const steps = EXPERT_STEPS.map(step => [step, writeStep(model.form![step], answers)])
    const { publishSettings, ...others } = Object.fromEntries(steps) as Record<ExpertStep, object>
    return {
      ...others,
      publishSettings: {
        ...publishSettings,
        currency: 'DIA',
        teenagerType: 0,
        pricing: Number(answers.pricing) || 0,
        creationSettlement: prices.expertSettlement,
      },
    }
  }

  /** A draft needs a picture: uploading it creates the role on the server. */
  canSave(mode: CreationMode): boolean {
    const { model, portrait } = this.#editor
    return Boolean(mode === 'quick' ? portrait.quickDialogueClothingImage : model.fullBodyImageUrl)
  }

  /** Saves the draft, if the mode has a picture. Rejects on failure. */
  async save(mode: CreationMode = this.#editor.model.creationMode): Promise<void> {
    if (this.canSave(mode)) await this.#saving.synchronized(() => this.#save(mode))
  }

  async #save(mode: CreationMode) {
    const { model, portrait, publishing } = this.#editor
    // Saving doesn't need the answer.
    const isSubmitted = withTimeout(publishing.closeIfSubmitted(), CHECK_TIMEOUT, () => new NoAnswer())
    if (await isSubmitted.catch(() => false)) return
    await this.#mergeServerDraft(mode)
    const { characterNo, forms } = model
    forms[mode].throwOnConflict()
    await forms[mode].save(() =>
      mode === 'quick'
        ? ApiClient.mutate('/api/character/updateQuickCharacterDraft', {
            quickMode: writeQuick(forms.quick.answers),
            dialogueClothingImage: portrait.quickDialogueClothingImage,
            ...(characterNo && { characterNo }),
          })
        : ApiClient.mutate('/api/character/updateCharacterDraft', { characterNo, ...this.expertBody() }),
    )
  }

  async onSave() {
    const { alert, overlays, model, leaveGuard } = this.#editor
    if (!this.canSave(model.creationMode))
      return toast(
        t(`roleCreate.toast.${model.isQuickMode ? 'upload_dialogue_first' : 'need_fullbody_first'}`),
      )
    try {
      await overlays.showWhile(this.save)
      if (!leaveGuard.isOpen) toast(t('identitySelect.toast.save_success'))
    } catch (error) {
      showSaveError(alert, error, this.onSave, this.tellRefusal)
    }
  }

  /** Shows the server's message, marks the fields that it names, and opens their step. */
  tellRefusal(error: unknown, title = t('roleCreate.alert.save_failed')) {
    this.showRefused(error)
    this.#editor.overlays.show({ kind: 'tip', title, message: errorText(error) })
  }

  /** Marks the fields that the server's message names, and opens their step. */
  showRefused(error: unknown) {
    const { model, checks, steps } = this.#editor
    const refused = checks.markRefused(errorText(error))
    if (!refused.length || model.isQuickMode) return
    steps.onExpandCharacterProfile()
    steps.jumpTo(Math.min(...refused.map(({ step }) => step)))
  }
}
