import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Notice } from '../../../components/diamonds/Till'
import { THINGS } from '../../../components/diamonds/things'
import { BaseConfig } from '../../../config/BaseConfig'
import { background } from '../../../core/background'
import { MINUTE } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { PageStackTracker } from '../../../navigation/PageStackTracker'
import { Router } from '../../../navigation/Router'
import { UserCenter } from '../../../services/account/UserCenter'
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
import type { FilledForm } from '../../../services/saved/FilledForm'
import { toast, toastError, toastLong } from '../../../services/Toast'
import type { CreationMode, WrittenAnswers } from './RoleCreateModel'
import type { RoleCreateVM } from './RoleCreateVM'
import { clothFault } from './RoleOutfits'

/** Response code for refused texts; the message names their fields. */
const CONTENT_REFUSED = 20023

/**
 * How long a submission without a response may still go through: a request times out after 30 seconds, but the server
 * may take longer.
 */
const OUTCOME_OPEN_FOR = 3 * MINUTE

interface SentRole {
  /** The form that was submitted. */
  mode: CreationMode
  body: object
  /** The role at that time, as in a revision. */
  role: object
  at: number
}

/**
 * The role before and after changes, as the expert form would submit it. The next edit restores each answer that is
 * still as it was `before`.
 */
export interface Revision {
  before: object
  after: object
}

/** Submits the finished role, which the server then generates. */
export class Publishing {
  readonly #editor: RoleCreateVM
  /** The last submission from this phone, unless it was refused. Without a response it may still go through. */
  sent?: SentRole = undefined
  /**
   * The role was submitted, from this phone or another. Its draft is closed, and the next edit starts from the
   * published role. Undefined if the server hasn't said.
   */
  isSubmitted?: boolean = undefined
  /** Saved changes that the published role may lack: it may have been submitted before them. */
  unsure: Revision[] = []

  constructor(editor: RoleCreateVM) {
    this.#editor = editor
    makeAutoObservable(this, { sent: observableRef, unsure: observableRef }, { autoBind: true })
  }

  /** Call after a draft was saved; `before` are its earlier answers. */
  saved(mode: CreationMode, before: Answers) {
    const sent = this.#onItsWay()
    const { held: answers } = this.#editor.model.forms[mode]
    const isSure = this.isSubmitted === false && !sent
    this.keep(isSure ? [] : [...this.unsure, ...this.#revisions(mode, { held: before, answers }, sent)])
    if (this.unsure.length) background(this.#makeSure(), 'ask again whether the role was submitted')
  }

  async #makeSure() {
    if (!(await this.findOut()) && !this.#onItsWay()) this.keep([])
  }

  get #submission() {
    return `submission ${this.#editor.model.characterNo}`
  }

  /** Returns the last submission from this phone that may still go through, also one of an editor that has closed. */
  #onItsWay(): SentRole | undefined {
    const earlier = UserCenter.waitingWords.left(this.#submission) as SentRole | undefined
    return this.sent ?? (earlier && Date.now() < earlier.at + OUTCOME_OPEN_FOR ? earlier : undefined)
  }

  /** Stores saved changes until the role is edited again. */
  keep(unsure: Revision[]) {
    this.unsure = unsure
    this.#editor.steps.leaveWords({ unsure })
  }

  /**
   * What to store for the next edit. Unsaved answers replace another phone's, unless this phone has submitted some of
   * them: they may have been published, and changed since.
   */
  get words(): { unsure: Revision[]; answers?: WrittenAnswers } {
    const { isEdit, unsaved } = this.#editor.model
    const wasSent = this.sent && (isEdit || this.isSubmitted)
    return wasSent ? { unsure: this.missing } : { unsure: this.unsure, answers: unsaved }
  }

  /** All changes that the published role may lack, saved or not. */
  get missing(): Revision[] {
    return [...this.unsure, ...this.#revisions('quick'), ...this.#revisions('expert')]
  }

  /** Returns the changes of one form, compared with its draft and with the role as this phone submitted it. */
  #revisions(
    mode: CreationMode,
    { held, answers }: Pick<FilledForm<Answers>, 'held' | 'answers'> = this.#editor.model.forms[mode],
    sent = this.sent,
  ): Revision[] {
    const form = this.#editor.model.form!
    const [before, after] = [this.#role(mode, held), this.#role(mode, answers)]
    const revisions = [{ before, after }]
    if (sent?.mode === mode) revisions.push({ before: sent.role, after })
    else if (sent) {
      const changes = withTheirChoices(form, changesBetween(form, before, after), readSteps(form, after, {}))
      const role = this.#role('expert', { ...readSteps(form, sent.role, {}), ...changes })
      revisions.push({ before: sent.role, after: role })
    }
    return revisions.filter(this.#isChange)
  }

  #isChange = ({ before, after }: Revision) =>
    Object.keys(changesBetween(this.#editor.model.form!, before, after)).length > 0

  /** Restores changes that the role lacks. Answers that another phone has changed, too, keep their current values. */
  restore({ before, after }: Revision) {
    const { model, drafts } = this.#editor
    const theirs = changesBetween(model.form!, before, drafts.expertBody())
    const ours = Object.entries(changesBetween(model.form!, before, after))
    model.forms.expert.change(Object.fromEntries(ours.filter(([key]) => !(key in theirs))))
  }

  /** Returns the role as the expert form would submit it. */
  #role(mode: CreationMode, answers: Answers): object {
    const form = this.#editor.model.form!
    return this.#editor.drafts.expertBody(
      mode === 'quick' ? readSteps(form, quickToExpert(form, writeQuick(answers)), {}) : answers,
    )
  }

  /** Asks the server whether the role was submitted. */
  async findOut(): Promise<boolean> {
    const { characterNo, isEdit } = this.#editor.model
    this.isSubmitted ||= undefined
    const isSubmitted = await wasSubmitted(characterNo, isEdit)
    runInAction(() => {
      this.isSubmitted = isSubmitted
      // An old submission can no longer go through.
      if (!isSubmitted && this.sent && Date.now() > this.sent.at + OUTCOME_OPEN_FOR) this.sent = undefined
    })
    return isSubmitted
  }

  /** Tells that the role was submitted before, and whether unsaved answers wait for its next edit. */
  tellSubmitted() {
    toastLong(t(`roleCreate.toast.sent_off_${this.missing.length ? 'before' : 'already'}`))
  }

  async publishQuickCharacter() {
    const { overlays, checks, drafts, portrait, prices } = this.#editor
    // Shows a late price on the button first, so that the user never pays an unseen one.
    if (prices.quickCreateFirstDiscountUsed === undefined) {
      await overlays.covering(() => prices.load(toastError))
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

  #quickBody() {
    const { model, portrait, prices } = this.#editor
    const {
      characterAppearance = {},
      characterProfile = {},
      dialogueStyle = {},
      publishSettings = {},
    } = quickToExpert(model.form!, writeQuick(model.forms.quick.answers)) as Record<string, object>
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
    const { model, overlays, outfits, drafts, prices, close } = this.#editor
    const fault = this.#expertFault()
    if (fault) return toast(fault)
    await overlays.loading.attempt(async () => {
      const shownPrice = prices.createRoleCost
      // The server removes all outfits that aren't selected, also those drawn on another phone meanwhile.
      await Promise.all([outfits.load(), drafts.catchUp()])
      const newFault = this.#expertFault()
      if (newFault) return toast(newFault)
      if (prices.createRoleCost > shownPrice) return toastLong(t('common.text.price_arrived'))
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
      if (fault) return t(`roleCreate.toast.selected_${fault}`)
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
    // An earlier submission may have gone through instead, or one from another phone.
    const instead = { before: sent.role, after: this.#role(mode, model.answers) }
    steps.leaveWords({ unsure: [...this.unsure, ...this.#revisions(mode), instead].filter(this.#isChange) })
    if (answersOf(sent.body) !== answers) toastLong(t('roleCreate.toast.sent_off_before'))
    else toast(t('roleCreate.toast.generating_role'))
    return true
  }

  async #post(path: string, mode: CreationMode, body: Record<string, unknown>) {
    const { sent } = this
    const role = this.#role(mode, this.#editor.model.answers)
    const submission = this.#submission
    const remember = (now: SentRole | undefined) => {
      this.sent = now
      UserCenter.waitingWords.leave(submission, now)
    }
    runInAction(() => remember({ mode, body, role, at: Date.now() }))
    try {
      await ApiClient.doPostRequest(path, body)
      UserCenter.waitingWords.leave(submission, undefined)
      this.keep([])
    } catch (error) {
      if (error instanceof Refusal) runInAction(() => remember(sent))
      throw error
    }
  }
}

/** Returns the answers as text, to compare submissions. Leaves out app version and bill, which change by themselves. */
const answersOf = (body: object) =>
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
