import { compareStructural as isSame, makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Notice } from '../../../components/diamonds/Till'
import { THINGS } from '../../../components/diamonds/things'
import { BaseConfig } from '../../../config/BaseConfig'
import { background } from '../../../core/background'
import { MINUTE } from '../../../core/time'
import { type TextKey, t } from '../../../i18n/KeyedI18n'
import { PageStackTracker } from '../../../navigation/PageStackTracker'
import { Router } from '../../../navigation/Router'
import { isDrawn } from '../../../services/outfits/drawings'
import { ApiClient } from '../../../services/requests/ApiClient'
import { isRefusal, Refusal } from '../../../services/requests/ApiResponse'
import {
  type Answers,
  changesBetween,
  quickToExpert,
  readSteps,
  writeQuick,
} from '../../../services/roles/form/answers'
import { withTheirChoices } from '../../../services/roles/form/layout'
import { PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { askForWorks } from '../../../services/roles/works'
import { toast, toastError, toastLong } from '../../../services/Toast'
import type { CreationSteps } from './CreationSteps'
import type { DetailImages } from './DetailImages'
import type { FormChecks } from './FormChecks'
import type { Overlays } from './Overlays'
import type { QuickPortrait } from './QuickPortrait'
import type { CreationMode, RoleCreateModel } from './RoleCreateModel'
import type { RoleDrafts } from './RoleDrafts'
import { clothFault, type RoleOutfits } from './RoleOutfits'
import type { RolePrices } from './RolePrices'

/** Response code for refused texts; the message names their fields. */
const CONTENT_REFUSED = 20023

/**
 * How long a submission without a response may still go through: a request times out after 30 seconds, but the server
 * may take longer.
 */
const OUTCOME_OPEN_FOR = 3 * MINUTE

export interface SentRole {
  /** The form that was submitted. */
  mode: CreationMode
  /** The role had been published before. */
  isEdit: boolean
  /** The role at that time, as each form would submit it. Without one, all answers of that form may be missing. */
  bodies: Partial<Record<CreationMode, object>>
  at: number
}

/** The role before and after changes, as a form would submit it. */
interface Revision {
  before: object
  after: object
}

interface PublishingHost {
  readonly model: RoleCreateModel
  readonly overlays: Overlays
  readonly checks: FormChecks
  readonly drafts: RoleDrafts
  readonly outfits: RoleOutfits
  readonly prices: RolePrices
  readonly portrait: QuickPortrait
  readonly detailImages: DetailImages
  readonly steps: Pick<CreationSteps, 'wayOut' | 'leaveMissed' | 'leaveUnsure'>
  close(): void
}

/** Submits the finished role, which the server then generates. */
export class Publishing {
  readonly #editor: PublishingHost
  /** The last submission from this phone, unless it was refused. Without a response it may still go through. */
  sent?: SentRole = undefined
  /**
   * The role was submitted, from this phone or another. Its draft is closed, and the next edit starts from the
   * published role. Undefined if the server hasn't said.
   */
  isSubmitted?: boolean = undefined
  /** Changes saved to a draft that may have been closed, with the draft's answers before each. */
  unsureSaves: { mode: CreationMode; before: Answers }[] = []

  constructor(editor: PublishingHost) {
    this.#editor = editor
    makeAutoObservable(this, { sent: observableRef, unsureSaves: observableRef }, { autoBind: true })
  }

  /** Call after a draft was saved; `before` are its earlier answers. */
  saved(mode: CreationMode, before: Answers) {
    if (this.isSubmitted === false) this.unsureSaves = []
    else if (!isSame(before, this.#editor.model.forms[mode].held)) {
      this.unsureSaves = [...this.unsureSaves, { mode, before }]
      background(this.#makeSure(), 'ask again whether the role was submitted')
    }
  }

  async #makeSure() {
    if (await this.findOut()) return
    runInAction(() => {
      this.unsureSaves = []
    })
  }

  /** Changes that the role may lack if another phone has submitted it. */
  get unsure(): Revision[] {
    const { forms } = this.#editor.model
    const unsaved = (['quick', 'expert'] as const).map(mode => ({ mode, before: forms[mode].held }))
    return [...this.unsureSaves, ...unsaved].map(({ mode, before }) => ({
      before: this.#body(mode, before),
      after: this.#body(mode),
    }))
  }

  /** Runs `merge`, which takes over the server's draft. A new draft may lack what was saved to the closed one. */
  keepUnsure(merge: () => void) {
    const unsure = this.unsureSaves.length && this.#editor.model.isEdit ? this.unsure : []
    merge()
    unsure.forEach(this.restore)
  }

  /** Restores changes that the role lacks. Answers that another phone has changed, too, keep their current values. */
  restore({ before, after }: Revision) {
    const { model, drafts } = this.#editor
    const theirs = changesBetween(model.form!, before, drafts.expertBody())
    const ours = Object.entries(changesBetween(model.form!, before, after))
    model.forms.expert.change(Object.fromEntries(ours.filter(([key]) => !(key in theirs))))
  }

  /** Answers from either form that may be missing from the role as this phone submitted it, as expert answers. */
  get missedAnswers(): Answers | undefined {
    const { sent } = this
    if (!sent) return undefined
    const open = this.#editor.model.creationMode
    const other = open === 'quick' ? 'expert' : 'quick'
    const missed = { ...this.#missedIn(other, sent), ...this.#missedIn(open, sent) }
    return Object.keys(missed).length ? missed : undefined
  }

  #missedIn(mode: CreationMode, sent: SentRole): Answers {
    const form = this.#editor.model.form!
    const now = this.#body(mode)
    const before = sent.bodies[mode]
    const changes = changesBetween(form, before ?? {}, now)
    if (!before)
      return Object.fromEntries(Object.entries(changes).filter(([, answer]) => Object(answer).length !== 0))
    return mode === sent.mode ? changes : withTheirChoices(form, changes, readSteps(form, now, {}))
  }

  #body(mode: CreationMode, answers = this.#editor.model.forms[mode].answers): object {
    return mode === 'quick' ? this.#quickBody(answers) : this.#editor.drafts.expertBody(answers)
  }

  /** Asks the server whether the role was submitted. */
  async findOut(): Promise<boolean> {
    const { characterNo, isEdit } = this.#editor.model
    this.isSubmitted ||= undefined
    const isSubmitted = await wasSubmitted(characterNo, isEdit)
    runInAction(() => {
      this.isSubmitted = isSubmitted
      if (!isSubmitted) this.resume(this.sent)
    })
    return isSubmitted
  }

  /** Tells that the role was submitted before, and whether unsaved answers wait for its next edit. */
  tellSubmitted() {
    const { quick, expert } = this.#editor.model.forms
    const hasMore = this.missedAnswers ?? quick.changes ?? expert.changes ?? this.unsureSaves[0]
    toastLong(t(`roleCreate.toast.sent_off_${hasMore ? 'before' : 'already'}`))
  }

  /**
   * Keeps a submission only while its outcome is open: an old one can no longer go through, and a new role that has
   * become editable was published.
   */
  resume(sent?: SentRole) {
    const mayStillArrive =
      sent && Date.now() < sent.at + OUTCOME_OPEN_FOR && sent.isEdit === this.#editor.model.isEdit
    this.sent = mayStillArrive ? sent : undefined
  }

  async publishQuickCharacter() {
    const { overlays, checks, drafts, portrait, prices } = this.#editor
    // Shows a late price on the button first, so that the user never pays an unseen one.
    if (prices.quickCreateFirstDiscountUsed === undefined) {
      await overlays.covering(prices.load)
      if (prices.quickCost) toastLong(t('common.text.price_arrived'))
      return
    }
    if (!checks.pass()) return
    if (!portrait.quickDialogueClothingImage) return toast(t('roleCreate.toast.upload_dialogue_first'))
    await overlays.covering(async () => {
      try {
        if (!portrait.quickClothNo) await portrait.findOutfit()
      } catch (error) {
        return toastError(error)
      }
      if (!portrait.quickClothNo) return toast(t('roleCreate.toast.dialogue_processing'))
      try {
        await drafts.save()
      } catch (error) {
        return drafts.tellRefusal(error)
      }
      const path = '/api/character/publishQuickCharacter'
      if (await this.#send(path, prices.quickCost, this.#quickBody())) this.#showWorks()
    })
  }

  #showWorks() {
    if (PageStackTracker.getComponentId('MyWorkPage')) Router.runPopToAction('MyWorkPage')
    // Closes the editor below, which could submit the same role again.
    else Router.gotoPage('MyWorkPage', {}, this.#editor.close)
  }

  #quickBody(answers = this.#editor.model.forms.quick.answers) {
    const { model, portrait, prices } = this.#editor
    const {
      characterAppearance = {},
      characterProfile = {},
      dialogueStyle = {},
      publishSettings = {},
    } = quickToExpert(model.form!, writeQuick(answers)) as Record<string, object>
    return {
      characterNo: model.characterNo,
      createMode: 1,
      appRnVersion: BaseConfig.appVersion,
      dialogueClothingImage: portrait.quickDialogueClothingImage,
      characterAppearance,
      characterProfile,
      dialogueStyle,
      publishSettings: {
        ...publishSettings,
        clothNo: portrait.quickClothNo,
        pricing: prices.minimumRolePricing,
        creationSettlement: prices.quickSettlement,
      },
    }
  }

  async publishExpert() {
    const { model, overlays, drafts, prices, close } = this.#editor
    const fault = this.#expertFault()
    if (fault) return toast(fault)
    await overlays.loading.attempt(async () => {
      await drafts.catchUp()
      const body = {
        characterNo: model.characterNo,
        appRnVersion: BaseConfig.appVersion,
        ...drafts.expertBody(),
      }
      if (await this.#send('/api/character/updateCharacter', prices.createRoleCost, body)) close()
    })
  }

  /** Returns why the role can't be published: all selected outfits have to be drawn, and both pictures generated. */
  #expertFault(): string | undefined {
    const { outfits, detailImages } = this.#editor
    const { clothList, selectedClothIds } = outfits
    if (!clothList.every(isDrawn)) return t('roleCreate.toast.outfit_generating')
    if (detailImages.fault) return detailImages.fault
    if (!selectedClothIds.length) return t('roleCreate.toast.need_one_outfit')
    for (const clothNo of selectedClothIds) {
      const cloth = outfits.find(clothNo)
      if (!cloth) return t('roleCreate.toast.outfit_not_exist')
      const fault = clothFault(cloth)
      if (fault) return t(`roleCreate.toast.selected_${fault}` as TextKey)
    }
  }

  /** Resolves with true if the role was submitted, so that the editor can close. */
  async #send(path: string, price: number, body: { characterNo: string }): Promise<boolean> {
    const { model, drafts, prices, steps } = this.#editor
    const { characterNo } = body
    const answers = answersOf(body)
    const mode = model.creationMode
    const thing = model.isEdit ? THINGS.changeOfRole(characterNo, answers) : THINGS.ownRole(characterNo)
    const isSent = await prices.spend(thing, {
      price,
      prepare: async () => {
        // Submitted from another phone.
        if (!model.isEdit && (await this.findOut())) throw new Notice(t('roleCreate.toast.sent_off_already'))
      },
      send: () => model.forms[mode].save(() => this.#post(path, mode, body)),
      // A closed draft can't be submitted again.
      isThere: async () => ((await this.findOut()) ? 'final' : undefined),
      refused(error) {
        if (isRefusal(error, CONTENT_REFUSED)) drafts.tellRefusal(error, t('roleCreate.alert.create_failed'))
        else toastError(error)
      },
    })
    if (!isSent) return false
    const { sent } = this
    // Submitted by an editor that has closed since, perhaps with other answers: the current ones stay on the screen.
    if (!sent) {
      toastLong(t('roleCreate.toast.sent_off_already'))
      return false
    }
    steps.wayOut.open()
    // Submitted from the other form, without the answers of this one.
    if (sent.mode !== mode)
      runInAction(() => {
        this.sent = { ...sent, bodies: { ...sent.bodies, [mode]: undefined } }
      })
    // An earlier submission has gone through instead, with other answers.
    if (this.missedAnswers || answersOf(sent.bodies[mode]) !== answers) {
      steps.leaveMissed()
      toastLong(t('roleCreate.toast.sent_off_before'))
    } else {
      // Without a response, another phone's submission may have been taken for this one.
      if (model.forms[mode].changes) steps.leaveUnsure()
      toast(t('roleCreate.toast.generating_role'))
    }
    return true
  }

  async #post(path: string, mode: CreationMode, body: Record<string, unknown>) {
    const { sent } = this
    const { isEdit } = this.#editor.model
    const bodies = { quick: this.#body('quick'), expert: this.#body('expert'), [mode]: body }
    runInAction(() => {
      this.sent = { mode, isEdit, bodies, at: Date.now() }
    })
    try {
      await ApiClient.doPostRequest(path, body)
    } catch (error) {
      if (error instanceof Refusal) runInAction(() => this.resume(sent))
      throw error
    }
  }
}

/** Returns the answers as text, to compare submissions. Leaves out app version and bill, which change by themselves. */
const answersOf = (body: object | undefined) =>
  JSON.stringify(body, (key, value) =>
    key === 'appRnVersion' || key === 'creationSettlement' ? undefined : value,
  )

/**
 * Returns whether the role is being generated or published; it is then among the newest works. An edit of a published
 * role has a draft row of its own until it is submitted.
 */
async function wasSubmitted(characterNo: string, isEdit: boolean) {
  // If the server refuses the list, publishing goes on.
  const works = await askForWorks().catch(error => {
    if (error instanceof Refusal) return []
    throw error
  })
  const states = works
    .filter(work => work.characterNo === characterNo)
    .map(({ publishStatus }) => Number(publishStatus))
  return (
    states.some(state => state > PublishStatus.Draft) && !(isEdit && states.includes(PublishStatus.Draft))
  )
}
