import { makeAutoObservable, observableRef } from 'mobx'
import { UserCenter } from '../../../services/account/UserCenter'
import type { Answers } from '../../../services/roles/form/answers'
import { cardsOfStep, type PlacedSection, shownCards } from '../../../services/roles/form/layout'
import type { RoleForm } from '../../../services/roles/form/RoleForm'
import { OperatorSource, PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { SyncedForm } from '../../../services/saved/SyncedForm'

export type CreationMode = 'quick' | 'expert'

const LANGUAGES = ['dialogueTextLanguage', 'dialogueVoiceLanguage']

interface RoleCreateProps {
  characterNo?: string
  createMode?: string
  creationMode?: string
}

/** The state that the parts of the role editor share. */
export class RoleCreateModel {
  /** Whether the user who opened the editor is still signed in. */
  readonly isSameUser = UserCenter.sameUserCheck()
  /** Empty until the first picture is uploaded, which creates the role. */
  characterNo: string
  /** When this editor first sent a picture to create the role, by the server's clock in milliseconds. */
  firstPictureAt?: number
  creationMode: CreationMode
  /**
   * `sent`: a submission without a response may still close the draft, so nobody may write into it. `failed`: the saved
   * drafts are unknown, so nothing may be saved over them.
   */
  status: 'loading' | 'ready' | 'sent' | 'failed' = 'loading'
  /** Error message of a failed load, if there was one. */
  reason = ''
  /** 0 appearance, 1 persona, 2 dialogue style, 3 publishing. */
  stepIndex = 0
  operatorSource: number = OperatorSource.Unknown
  publishStatus: number = PublishStatus.All
  form?: RoleForm
  /** Whether the form asks for the languages that the role writes and speaks. */
  dialogueLanguageConfigEnabled = false
  readonly forms = { quick: new SyncedForm<Answers>({}), expert: new SyncedForm<Answers>({}) }
  /** Error messages by field. */
  inputErrors: Record<string, string> = {}
  /** The server has an expert draft. Without one the role has no outfits. */
  hasExpertDraft = false
  /** Address of the picture that the role is created from. */
  fullBodyImageUrl = ''

  constructor({ characterNo = '', createMode, creationMode }: RoleCreateProps) {
    const wanted = createMode ?? creationMode
    this.characterNo = characterNo
    this.creationMode = wanted === 'expert' || (!wanted && characterNo) ? 'expert' : 'quick'
    makeAutoObservable(this, { isSameUser: false, firstPictureAt: false, form: observableRef, forms: false })
  }

  /** Does nothing without a number: the server's answers may leave it out. */
  setCharacterNo(characterNo?: string) {
    if (characterNo) this.characterNo = characterNo
  }

  setStatus(status: RoleCreateModel['status'], reason = '') {
    this.status = status
    this.reason = reason
  }

  /** Forms open at their first step, and without errors. */
  openForm(creationMode: CreationMode) {
    this.creationMode = creationMode
    this.stepIndex = 0
    this.inputErrors = {}
  }

  get isQuickMode() {
    return this.creationMode === 'quick'
  }

  get answers(): Answers {
    return this.forms[this.creationMode].answers
  }

  /** The cards of the current mode and step. */
  get cards(): PlacedSection[] {
    const { form, isQuickMode, stepIndex, answers } = this
    if (!form) return []
    const cards = isQuickMode ? form.quickMode : cardsOfStep(form, stepIndex)
    const hidden = isQuickMode || !this.dialogueLanguageConfigEnabled ? LANGUAGES : []
    return shownCards(cards, answers, hidden)
  }

  /** False for copies and published roles: they have outfits, which the quick form doesn't support. */
  get hasQuickForm() {
    return this.operatorSource === OperatorSource.Unknown || this.operatorSource === OperatorSource.Create
  }

  /** True when a published role is edited. */
  get isEdit() {
    return this.operatorSource === OperatorSource.Edit
  }

  answer(key: string, value: unknown) {
    this.forms[this.creationMode].change({ [key]: value })
  }
}
