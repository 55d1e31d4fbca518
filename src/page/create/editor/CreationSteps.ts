import { makeAutoObservable } from 'mobx'
import { Keyboard, Linking } from 'react-native'
import type { AlertOptions, ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { leaveUnsaved, WayOut } from '../../../components/dialogs/WayOut'
import { settings } from '../../../config/settings'
import { background } from '../../../core/background'
import { t, tOr } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { storage } from '../../../native/files/storage'
import { UserCenter } from '../../../services/account/UserCenter'
import type { Writing } from '../../../services/account/WaitingWords'
import { type Answers, allFields } from '../../../services/roles/form/answers'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { toastLong } from '../../../services/Toast'
import type { DetailImages } from './DetailImages'
import type { FormAnswers } from './FormAnswers'
import type { FormChecks } from './FormChecks'
import type { Overlays } from './Overlays'
import type { PersonaWriter } from './PersonaWriter'
import type { Publishing, SentRole } from './Publishing'
import { type CreationMode, inJson, type RoleCreateModel, type WrittenAnswers } from './RoleCreateModel'
import type { RoleDrafts } from './RoleDrafts'
import type { RoleOutfits } from './RoleOutfits'
import type { RolePrices } from './RolePrices'
import type { RoleVoices } from './RoleVoices'

const GUIDE_SHOWN = 'role_create_guide_alert_shown'
const LAST_STEP = 3

interface CreationStepsHost {
  readonly model: RoleCreateModel
  readonly alert: ScreenAlert
  readonly overlays: Overlays
  readonly answers: FormAnswers
  readonly checks: FormChecks
  readonly drafts: RoleDrafts
  readonly voices: Pick<RoleVoices, 'findAgain'>
  readonly persona: PersonaWriter
  readonly outfits: RoleOutfits
  readonly prices: RolePrices
  readonly detailImages: DetailImages
  readonly publishing: Publishing
  scrollToTop(): void
}

/** Leads through the editor: from step to step, from mode to mode, and out of it. */
export class CreationSteps {
  readonly #editor: CreationStepsHost
  readonly wayOut: WayOut
  /** A step is being saved. */
  isBusy = false

  constructor(editor: CreationStepsHost) {
    this.#editor = editor
    this.wayOut = new WayOut(editor.alert, [this.#writing], {
      // Words for a picture can be written again: they wait, and nobody is asked about them.
      isUnsaved: () => this.loss !== undefined,
      question: this.#question,
      save: () => this.#saveAll(),
    })
    makeAutoObservable(this, { wayOut: false }, { autoBind: true })
  }

  /** Once on every phone, if there is a guide. */
  async checkAndShowRoleCreateGuideAlert() {
    if ((await storage.getItem(GUIDE_SHOWN)) === '1') return
    const { roleCreateAlertMessage: message, roleCreateGuideLink: link } =
      await RemoteConfigCache.requestConfigs(['roleCreateAlertMessage', 'roleCreateGuideLink'], {
        allowEmpty: true,
      })
    const { alert, overlays } = this.#editor
    // Who has begun meanwhile isn't interrupted: it comes with the next role.
    if (!message || Keyboard.isVisible() || overlays.open || alert.isShown) return
    const remember = () => background(storage.setItem(GUIDE_SHOWN, '1'), 'remember the guide')
    alert.showAlert({
      title: t('roleCreate.guide_link'),
      message: tOr('apollo.role_create.alert_message', String(message)),
      confirmText: t('home.chat_tips.link'),
      cancelText: t('roleCreate.btn.got_it'),
      onConfirm() {
        remember()
        if (link) background(Linking.openURL(String(link)), 'open the guide')
      },
      onClose: remember,
    })
  }

  async onGuideLinkPress() {
    const { roleCreateGuideLink } = await this.#editor.overlays.covering(() =>
      RemoteConfigCache.requestConfigs(['roleCreateGuideLink']).catch(() => ({ roleCreateGuideLink: '' })),
    )
    background(Linking.openURL(String(roleCreateGuideLink || settings.roleCreateGuide)), 'open the guide')
  }

  onStep(step: number) {
    const { model, voices, scrollToTop } = this.#editor
    model.stepIndex = step
    voices.findAgain()
    scrollToTop()
  }

  onPrevious() {
    this.onStep(this.#editor.model.stepIndex - 1)
  }

  onExpandCharacterProfile() {
    this.#editor.model.characterProfileExpanded = true
  }

  /** Whether nothing keeps people on this step. */
  get canGoOn(): boolean {
    const { model, checks, outfits } = this.#editor
    if (model.stepIndex === LAST_STEP) return true
    if (model.stepIndex === 0 && !(model.fullBodyImageUrl && outfits.clothList.length)) return false
    return !checks.missing
  }

  async onNext() {
    const { model, checks, drafts, publishing } = this.#editor
    const step = model.stepIndex
    if (this.isBusy) return
    if (!checks.pass()) {
      // What is missing may be among the cards that aren't shown yet.
      if (step === 1) this.onExpandCharacterProfile()
      return
    }
    if (step === LAST_STEP) return publishing.publishExpert()
    if (step === 0 && this.#isPersonaBegun) this.onExpandCharacterProfile()
    if (step === LAST_STEP - 1) this.#preparePublishing()
    this.setBusy(true)
    try {
      await drafts.save()
      // Who went elsewhere meanwhile stays there.
      if (model.stepIndex === step) this.onStep(step + 1)
    } catch (error) {
      drafts.tellRefusal(error)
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
    const { model, overlays, drafts } = this.#editor
    try {
      await overlays.covering(drafts.save)
    } catch (error) {
      return drafts.tellRefusal(error)
    }
    this.switchMode(model.isQuickMode ? 'expert' : 'quick')
  }

  switchMode(mode: CreationMode) {
    const { model } = this.#editor
    model.creationMode = mode
    model.hasSwitchedCreationMode = true
    model.inputErrors = {}
    this.onStep(0)
  }

  /** Modes with answers that only this phone knows. */
  get #unsaved(): CreationMode[] {
    const { forms } = this.#editor.model
    return (['quick', 'expert'] as const).filter(mode => forms[mode].changes)
  }

  get #savable(): CreationMode[] {
    return this.#unsaved.filter(this.#editor.drafts.canSave)
  }

  /**
   * What simply closing the editor would cost: words that can't be saved yet, notes that never can, or what a draft would
   * keep.
   */
  get loss(): 'words' | 'notes' | 'draft' | undefined {
    const { model, drafts, persona, publishing } = this.#editor
    const unsaved = this.#unsaved
    if (unsaved.some(mode => !drafts.canSave(mode) && this.#hasWords(mode))) return 'words'
    if (persona.hasNotes) return 'notes'
    if (unsaved.some(drafts.canSave) || publishing.sent || publishing.isSentOff) return 'draft'
    return model.hasSwitchedCreationMode && drafts.canSave(model.creationMode) ? 'draft' : undefined
  }

  /** What no draft has yet, and what the role may have gone off without. */
  get #writing(): Writing<{
    answers?: WrittenAnswers
    missed?: Answers
    sent?: SentRole
    notes?: PersonaWriter['notes']
    prompts?: DetailImages['writtenPrompts']
  }> {
    const editor = this.#editor
    return {
      name: () => `RoleCreatePage ${editor.model.characterNo}`,
      isReady: () => editor.model.status === 'ready',
      read: () => {
        const { model, persona, detailImages, publishing } = editor
        const prompts = detailImages.writtenPrompts
        if (!this.loss && !prompts) return
        const { sent } = publishing
        const missed = inJson(publishing.missedAnswers)
        return { answers: model.unsaved, missed, sent, notes: persona.notes, prompts }
      },
      write({ answers, missed, sent, notes, prompts }) {
        const { model } = editor
        if (answers) model.restore(answers)
        // The draft of a role that hasn't gone off has them.
        if (missed && model.isEdit) model.restore({ expert: missed })
        editor.publishing.resume(sent)
        Object.assign(editor.persona, notes)
        if (prompts) editor.detailImages.writePrompts(prompts)
        editor.checks.updateInputErrors()
      },
    }
  }

  /** What the role may have gone off without waits until it is edited. */
  leaveMissed() {
    const { sent, missedAnswers } = this.#editor.publishing
    if (sent || missedAnswers)
      UserCenter.waitingWords.leave(this.#writing.name(), { missed: inJson(missedAnswers), sent })
  }

  /** Nobody loses what they wrote to one tap. */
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
    return isNothingSaved ? leaveUnsaved(message) : { title: t('roleCreate.alert.save_back_title'), message }
  }

  /** A choice or two is no loss, a text is. */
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

  /** A role opens again in the mode whose draft was saved last. */
  async #saveAll() {
    const { model, drafts, publishing } = this.#editor
    const others = this.#savable.filter(mode => mode !== model.creationMode)
    if ((publishing.sent || publishing.isSentOff) && (await publishing.findOut())) {
      this.leaveMissed()
      return toastLong(t('roleCreate.toast.sent_off_before'))
    }
    try {
      for (const mode of [...others, model.creationMode]) await drafts.save(mode)
    } catch (error) {
      drafts.markRefused(error)
      throw error
    }
    // It may still go off as it was sent.
    this.leaveMissed()
  }
}
