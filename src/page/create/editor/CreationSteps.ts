import { makeAutoObservable } from 'mobx'
import { Keyboard } from 'react-native'
import { discardChangesAlert, LeaveGuard, showSaveError } from '../../../components/dialogs/LeaveGuard'
import type { AlertOptions } from '../../../components/dialogs/ScreenAlert'
import { settings } from '../../../config/settings'
import { background } from '../../../core/background'
import { t, tOr } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { storage } from '../../../native/files/storage'
import { openOutside } from '../../../services/openOutside'
import { allFields } from '../../../services/roles/form/answers'
import { EditConflict } from '../../../services/saved/EditConflict'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import type { CreationMode } from './RoleCreateModel'
import type { RoleCreateVM } from './RoleCreateVM'

const GUIDE_SHOWN = 'role_create_guide_alert_shown'
const LAST_STEP = 3

/** Navigates the editor: between steps, between modes, and out of it. */
export class CreationSteps {
  readonly #editor: RoleCreateVM
  readonly leaveGuard: LeaveGuard
  isBusy = false
  hasSwitchedCreationMode = false
  /** False hides all cards of the persona but the choice how to write it. */
  characterProfileExpanded = false

  constructor(editor: RoleCreateVM) {
    this.#editor = editor
    this.leaveGuard = new LeaveGuard(editor.alert, [editor.unsavedDraft], {
      // Picture prompts alone don't count: they are stored without asking.
      isUnsaved: () => editor.model.status !== 'sent' && this.loss !== undefined,
      question: this.#question,
      save: () => this.#saveAll(),
    })
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Shows the guide once on each phone, if the server has one. */
  async checkAndShowRoleCreateGuideAlert() {
    if ((await storage.getItem(GUIDE_SHOWN)) === '1') return
    const { roleCreateAlertMessage: message, roleCreateGuideLink: link } =
      await RemoteConfigCache.requestConfigs(['roleCreateAlertMessage', 'roleCreateGuideLink'], {
        allowEmpty: true,
      })
    const { alert, overlays } = this.#editor
    // Doesn't interrupt a user who has already begun; the guide appears next time.
    if (!message || Keyboard.isVisible() || overlays.open || alert.isShown) return
    const remember = () => background(storage.setItem(GUIDE_SHOWN, '1'), 'remember the guide')
    alert.showAlert({
      title: t('roleCreate.guide_link'),
      message: tOr('apollo.role_create.alert_message', String(message)),
      confirmText: t('home.chat_tips.link'),
      cancelText: t('roleCreate.btn.got_it'),
      onConfirm() {
        remember()
        if (link) void openOutside(String(link))
      },
      onClose: remember,
    })
  }

  async onGuideLinkPress() {
    const { roleCreateGuideLink } = await this.#editor.overlays.showWhile(() =>
      RemoteConfigCache.requestConfigs(['roleCreateGuideLink']).catch(() => ({ roleCreateGuideLink: '' })),
    )
    await openOutside(String(roleCreateGuideLink || settings.roleCreateGuide))
  }

  onStep(step: number) {
    const { model, voices, scrollToTop } = this.#editor
    model.stepIndex = step
    voices.findAgain()
    scrollToTop()
  }

  /** Opens any step, even one that the user hasn't reached yet. */
  jumpTo(step: number) {
    if (step === LAST_STEP && this.#editor.model.stepIndex !== step) this.#preparePublishing()
    this.onStep(step)
  }

  onPrevious() {
    this.onStep(this.#editor.model.stepIndex - 1)
  }

  onExpandCharacterProfile() {
    this.characterProfileExpanded = true
  }

  /** True if the current step is complete. */
  get canGoOn(): boolean {
    const { model, checks, outfits } = this.#editor
    if (model.stepIndex === LAST_STEP) return true
    const hasOutfits = outfits.clothList.length > 0 || !outfits.isKnown
    if (model.stepIndex === 0 && !(model.fullBodyImageUrl && hasOutfits)) return false
    return !checks.missing
  }

  async onNext() {
    const { alert, model, checks, drafts, publishing } = this.#editor
    const step = model.stepIndex
    if (this.isBusy) return
    if (!checks.pass()) {
      // The missing field may be on a card that is still collapsed.
      if (step === 1) this.onExpandCharacterProfile()
      return
    }
    if (step === LAST_STEP) return publishing.publishExpert()
    if (step === 0 && this.#isPersonaBegun) this.onExpandCharacterProfile()
    if (step === LAST_STEP - 1) this.#preparePublishing()
    this.setBusy(true)
    try {
      await drafts.save()
      // The user may have opened another step during the save.
      if (model.stepIndex === step) this.onStep(step + 1)
    } catch (error) {
      showSaveError(alert, error, () => model.stepIndex === step && this.onNext(), drafts.tellRefusal)
    } finally {
      this.setBusy(false)
    }
  }

  setBusy(isBusy: boolean) {
    this.isBusy = isBusy
  }

  get #isPersonaBegun() {
    const { model, answers } = this.#editor
    return model
      .form!.characterProfile.flatMap(({ fields }) => fields)
      .some(field => field.type === 'input' && answers.isFilled(field))
  }

  #preparePublishing() {
    const { outfits, prices, detailImages } = this.#editor
    outfits.selectAll()
    prices.preselectFilms()
    background(detailImages.initClotNo(), 'choose an outfit for the pictures')
  }

  async onToggleCreationMode() {
    const { alert, model, overlays, drafts } = this.#editor
    try {
      await overlays.showWhile(drafts.save)
      // Without a picture nothing was saved, and nobody was asked.
      if (!drafts.canSave(model.creationMode)) model.forms[model.creationMode].throwOnConflict()
    } catch (error) {
      return showSaveError(alert, error, this.onToggleCreationMode, drafts.tellRefusal)
    }
    this.switchMode(model.isQuickMode ? 'expert' : 'quick')
  }

  switchMode(mode: CreationMode) {
    this.#editor.model.openForm(mode)
    this.hasSwitchedCreationMode = true
    this.onStep(0)
  }

  /** Modes with answers that the server doesn't have. */
  get #unsaved(): CreationMode[] {
    const { forms } = this.#editor.model
    return (['quick', 'expert'] as const).filter(mode => forms[mode].changes)
  }

  get #savable(): CreationMode[] {
    return this.#unsaved.filter(this.#editor.drafts.canSave)
  }

  /**
   * What the user would lose by closing the editor: `words` can't be saved yet, `notes` never can, and `draft` stands
   * for changes that can be saved.
   */
  get loss(): 'words' | 'notes' | 'draft' | undefined {
    const { model, drafts, persona } = this.#editor
    const unsaved = this.#unsaved
    if (unsaved.some(mode => !drafts.canSave(mode) && this.#hasWords(mode))) return 'words'
    if (persona.hasNotes) return 'notes'
    if (unsaved.some(drafts.canSave)) return 'draft'
    return this.hasSwitchedCreationMode && drafts.canSave(model.creationMode) ? 'draft' : undefined
  }

  /**
   * Call when the role was submitted.
   *
   * @param published the form that was submitted here; undefined if another phone did it. Then what was changed in an edit
   *   waits for the next one.
   */
  leaveClosedDraft(close: () => void, published?: CreationMode) {
    const { unsavedDraft, model } = this.#editor
    if (!published && model.isEdit) unsavedDraft.leave()
    this.leaveGuard.open()
    close()
  }

  /** Asks before the editor closes, in words that depend on `loss`. */
  #question = (): AlertOptions => {
    const { loss = 'draft' } = this
    const isNothingSaved = loss !== 'draft' && !this.#savable.length
    const message = {
      words: FitStr(
        isNothingSaved
          ? '还没有上传图片，填写的内容无法保存。'
          : '没有图片的模式中填写的内容无法保存，其余内容将自动保存。',
      ),
      notes: FitStr('写给AI的内容不会存入草稿。'),
      draft: t('roleCreate.alert.save_back_message'),
    }[loss]
    return isNothingSaved
      ? discardChangesAlert(message)
      : { title: t('roleCreate.alert.save_back_title'), message }
  }

  /** True if the user has typed text; a few choices need no warning. */
  #hasWords(mode: CreationMode) {
    const { form, forms } = this.#editor.model
    if (!form) return false
    const { answers } = forms[mode]
    const cards =
      mode === 'quick'
        ? form.quickMode
        : [...form.characterProfile, ...form.dialogueStyle, ...form.publishSettings]
    return allFields(cards).some(({ key, type }) => type === 'input' && key !== 'pricing' && answers[key])
  }

  /** The current mode is saved last, because a role reopens in the mode that was saved last. */
  async #saveAll() {
    const { model, drafts } = this.#editor
    const others = this.#savable.filter(mode => mode !== model.creationMode)
    // One question for both forms.
    const versions: EditConflict[] = []
    try {
      for (const mode of [...others, model.creationMode])
        await drafts.save(mode).catch(error => {
          if (!(error instanceof EditConflict)) throw error
          versions.push(error)
        })
      if (versions.length)
        throw new EditConflict(isReplaced => {
          for (const { choose } of versions) choose(isReplaced)
        })
    } catch (error) {
      drafts.showRefused(error)
      throw error
    }
  }
}
