import { makeAutoObservable, observableRef } from 'mobx'
import {
  type Answers,
  changesBetween,
  quickToExpert,
  renewed,
  writeQuick,
} from '../../../services/roles/form/answers'
import { cardsOfStep, type PlacedSection, shownCards } from '../../../services/roles/form/layout'
import { EXPERT_STEPS, type RoleForm } from '../../../services/roles/form/RoleForm'
import { OperatorSource, PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { FilledForm } from '../../../services/saved/FilledForm'

export type CreationMode = 'quick' | 'expert'

const LANGUAGES = ['dialogueTextLanguage', 'dialogueVoiceLanguage']

interface RoleCreateProps {
  characterNo?: string
  createMode?: string
  creationMode?: string
}

/** Answers by the form that they stand in, and the form that is open. */
export interface WrittenAnswers {
  creationMode?: CreationMode
  expert?: Answers
  quick?: Answers
}

/** JSON has no word for an answer that was taken back but null. */
export const inJson = (answers?: Answers): Answers | undefined =>
  answers && Object.fromEntries(Object.entries(answers).map(([key, answer]) => [key, answer ?? null]))

/** What several parts of the role editor need: which role, in which mode, with which answers. */
export class RoleCreateModel {
  /** Empty until the first picture makes a role of it. */
  characterNo: string
  creationMode: CreationMode
  /** `failed`: nobody knows what was saved, so nothing may be saved over it. */
  status: 'loading' | 'ready' | 'failed' = 'loading'
  /** Why it failed, if anybody said. */
  reason = ''
  hasSwitchedCreationMode = false
  /** 0 appearance, 1 persona, 2 dialogue style, 3 publishing. */
  stepIndex = 0
  operatorSource: number = OperatorSource.Unknown
  publishStatus: number = PublishStatus.All
  form?: RoleForm
  /** Whether people choose in which languages a role writes and speaks. */
  dialogueLanguageConfigEnabled = false
  readonly forms = { quick: new FilledForm<Answers>({}), expert: new FilledForm<Answers>({}) }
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
      forms: false,
      inputErrors: observableRef,
    })
  }

  get isQuickMode() {
    return this.creationMode === 'quick'
  }

  get answers(): Answers {
    return this.forms[this.creationMode].answers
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

  /** Answers that no draft has yet. */
  get unsaved(): WrittenAnswers {
    const { creationMode, forms } = this
    return { creationMode, expert: inJson(forms.expert.changes), quick: inJson(forms.quick.changes) }
  }

  /** Puts them back. All others stay as they are now: the role may have been changed on another phone. */
  restore({ creationMode, expert, quick }: WrittenAnswers) {
    const { forms } = this
    const form = this.form!
    const steps = EXPERT_STEPS.flatMap(step => form[step])
    if (expert) forms.expert.change(renewed(steps, expert))
    const before = forms.quick.answers
    const now = { ...before, ...renewed(form.quickMode, quick ?? {}) }
    // A role that has gone off meanwhile is changed in the expert form alone.
    if (this.isEdit) {
      const [known, written] = [before, now].map(answers => quickToExpert(form, writeQuick(answers)))
      forms.expert.change(changesBetween(form, known!, written!))
    } else {
      forms.quick.change(now)
      if (creationMode) this.creationMode = creationMode
    }
  }

  answer(key: string, value: unknown) {
    this.forms[this.creationMode].change({ [key]: value })
  }
}
