import { makeAutoObservable, observableRef } from 'mobx'
import { type Answers, renewed } from '../../../services/roles/form/answers'
import { cardsOfStep, type PlacedSection, shownCards } from '../../../services/roles/form/layout'
import { EXPERT_STEPS, type RoleForm } from '../../../services/roles/form/RoleForm'
import { OperatorSource, PublishStatus } from '../../../services/roles/RoleCreateEnums'

export type CreationMode = 'quick' | 'expert'

const LANGUAGES = ['dialogueTextLanguage', 'dialogueVoiceLanguage']

interface RoleCreateProps {
  characterNo?: string
  createMode?: string
  creationMode?: string
}

function changesOf(answers: Answers, saved: Answers): Answers | undefined {
  const changed = Object.entries(answers).filter(([key, answer]) => answer !== saved[key])
  // JSON has no word for an answer that was taken back but this one.
  return changed.length
    ? Object.fromEntries(changed.map(([key, answer]) => [key, answer ?? null]))
    : undefined
}

/** What several parts of the role editor need: which role, in which mode, with which answers. */
export class RoleCreateModel {
  /** Empty until the first picture makes a role of it. */
  characterNo: string
  creationMode: CreationMode
  /** `failed`: nobody knows what was saved, so nothing may be saved over it. */
  status: 'loading' | 'ready' | 'failed' = 'loading'
  hasSwitchedCreationMode = false
  /** 0 appearance, 1 persona, 2 dialogue style, 3 publishing. */
  stepIndex = 0
  operatorSource: number = OperatorSource.Unknown
  publishStatus: number = PublishStatus.All
  form?: RoleForm
  /** Whether people choose in which languages a role writes and speaks. */
  dialogueLanguageConfigEnabled = false
  /** Answers of the expert form, and of the short one. */
  selData: Answers = {}
  quickSelData: Answers = {}
  /** The same as they were loaded or saved last. */
  savedSelData = this.selData
  savedQuickSelData = this.quickSelData
  /** What is wrong with a text, by its field. */
  inputErrors: Record<string, string> = {}
  /** All cards of the persona are shown, not just the choice how to write one. */
  characterProfileExpanded = false
  /** The servers hold an expert draft, and with it outfits. */
  hasExpertDraft = false
  /** The picture that the role is drawn from. */
  fullBodyImageUrl = ''

  constructor({ characterNo = '', createMode, creationMode }: RoleCreateProps) {
    const wanted = createMode ?? creationMode
    this.characterNo = characterNo
    this.creationMode = wanted === 'expert' || (!wanted && characterNo) ? 'expert' : 'quick'
    makeAutoObservable(this, {
      form: observableRef,
      selData: observableRef,
      quickSelData: observableRef,
      savedSelData: observableRef,
      savedQuickSelData: observableRef,
      inputErrors: observableRef,
    })
  }

  get isQuickMode() {
    return this.creationMode === 'quick'
  }

  get answers(): Answers {
    return this.isQuickMode ? this.quickSelData : this.selData
  }

  /** All that is asked here and now. */
  get cards(): PlacedSection[] {
    const { form, isQuickMode, stepIndex, answers } = this
    if (!form) return []
    const cards = isQuickMode ? form.quickMode : cardsOfStep(form, stepIndex)
    const hidden = isQuickMode || !this.dialogueLanguageConfigEnabled ? LANGUAGES : []
    return shownCards(cards, answers, hidden)
  }

  /** Whether a published role is changed, which has rules of its own. */
  get isEdit() {
    return this.operatorSource === OperatorSource.Edit
  }

  get expertDraftDirty() {
    return this.selData !== this.savedSelData
  }

  get quickDraftDirty() {
    return this.quickSelData !== this.savedQuickSelData
  }

  /** Answers that no draft has yet, and the form that they stand in. */
  get unsaved() {
    return {
      creationMode: this.creationMode,
      expert: changesOf(this.selData, this.savedSelData),
      quick: changesOf(this.quickSelData, this.savedQuickSelData),
    }
  }

  /** Puts them back. All others stay as they are now: the role may have been changed on another phone. */
  restore({ creationMode, expert, quick }: RoleCreateModel['unsaved']) {
    const form = this.form!
    this.creationMode = creationMode
    const steps = EXPERT_STEPS.flatMap(step => form[step])
    if (expert) this.setAnswers({ ...this.selData, ...renewed(steps, expert) }, 'expert')
    if (quick) this.setAnswers({ ...this.quickSelData, ...renewed(form.quickMode, quick) }, 'quick')
  }

  setAnswers(answers: Answers, mode: CreationMode = this.creationMode, isChange = true) {
    if (mode === 'quick') {
      if (!isChange && !this.quickDraftDirty) this.savedQuickSelData = answers
      this.quickSelData = answers
    } else {
      if (!isChange && !this.expertDraftDirty) this.savedSelData = answers
      this.selData = answers
    }
  }

  answer(key: string, value: unknown) {
    this.setAnswers({ ...this.answers, [key]: value })
  }
}
