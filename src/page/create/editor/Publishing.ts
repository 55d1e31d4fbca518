import { makeAutoObservable, runInAction } from 'mobx'
import { tellUnsaved } from '../../../components/dialogs/WayOut'
import { Notice } from '../../../components/diamonds/Till'
import { THINGS } from '../../../components/diamonds/things'
import { BaseConfig } from '../../../config/BaseConfig'
import { t } from '../../../i18n/KeyedI18n'
import { PageStackTracker } from '../../../navigation/PageStackTracker'
import { Router } from '../../../navigation/Router'
import { isDrawn } from '../../../services/outfits/drawings'
import { ApiClient } from '../../../services/requests/ApiClient'
import { isRefusal, Refusal } from '../../../services/requests/ApiResponse'
import { quickToExpert, writeQuick } from '../../../services/roles/form/answers'
import { PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { askForWorks } from '../../../services/roles/works'
import { toast, toastError, toastLong } from '../../../services/Toast'
import type { RoleCreateVM } from './RoleCreateVM'
import { clothFault } from './RoleOutfits'

/** Response code for refused texts; the message names their fields. */
const CONTENT_REFUSED = 20023

/** Submits the finished role, which the server then generates. */
export class Publishing {
  readonly #editor: RoleCreateVM
  /** Answers of the last submission from this editor, unless it was refused. Without a response it may still go through. */
  sent?: string = undefined
  /**
   * The role was submitted, from this phone or another. Its draft is closed, and the next edit starts from the
   * published role. Undefined if the server hasn't said.
   */
  isSubmitted?: boolean = undefined

  constructor(editor: RoleCreateVM) {
    this.#editor = editor
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Asks the server whether the role was submitted. Resolves with undefined if it refuses to say. */
  async findOut(): Promise<boolean | undefined> {
    const { model, revisions } = this.#editor
    this.isSubmitted ||= undefined
    const isSubmitted = await wasSubmitted(model.characterNo, model.isEdit)
    runInAction(() => {
      this.isSubmitted = isSubmitted
      if (!isSubmitted && !revisions.isOnItsWay) this.sent = undefined
    })
    return isSubmitted
  }

  /** Tells that the role was submitted before, and whether unsaved answers wait for its next edit. */
  tellSubmitted() {
    const { areWaiting } = this.#editor.revisions
    toastLong(t(`roleCreate.toast.sent_off_${areWaiting ? 'before' : 'already'}`))
  }

  async publishQuickCharacter() {
    const { alert, overlays, checks, drafts, portrait, prices } = this.#editor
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
        // Publishing the short form would close the draft of the long one.
        if (await drafts.goOver('expert')) return
        if (!portrait.quickClothNo) await portrait.findOutfit()
      } catch (error) {
        return toastError(error)
      }
      if (!portrait.quickClothNo) return toast(t('roleCreate.toast.dialogue_processing'))
      try {
        await drafts.save()
      } catch (error) {
        return tellUnsaved(alert, error, drafts.onSave, drafts.tellRefusal)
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
    const { alert, model, overlays, outfits, drafts, prices, close } = this.#editor
    const fault = this.#expertFault()
    if (fault) return toast(fault)
    const publish = async () => {
      const shownPrice = prices.createRoleCost
      // The server removes all outfits that aren't selected, also those drawn on another phone meanwhile.
      await Promise.all([outfits.load(), drafts.catchUp()])
      const { expert } = model.forms
      // Nothing can be replaced in a new role that was sent off.
      if (expert.wouldReplace() && (model.isEdit || !(await this.findOut()))) expert.warnOfLoss()
      const newFault = this.#expertFault()
      if (newFault) return toast(newFault)
      if (prices.createRoleCost > shownPrice) return toastLong(t('common.text.price_arrived'))
      const body = {
        characterNo: model.characterNo,
        appRnVersion: BaseConfig.appVersion,
        ...drafts.expertBody(),
      }
      if (await this.#send('/api/character/updateCharacter', prices.createRoleCost, body)) close()
    }
    const save = () => drafts.canSave('expert') && drafts.onSave()
    await overlays.covering(publish).catch(error => tellUnsaved(alert, error, save))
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
    const { model, drafts, revisions, prices, steps } = this.#editor
    const { characterNo } = body
    const answers = answersOf(body)
    const thing = model.isEdit ? THINGS.changeOfRole(characterNo, answers) : THINGS.ownRole(characterNo)
    const isSent = await prices.spend(thing, {
      price: () => price,
      hasComeSince: 'charged once',
      prepare: async () => {
        // Submitted from another phone. Without an answer nothing is sent: the server may accept, and charge, it again.
        if (!model.isEdit && (await this.findOut())) throw new Notice(t('roleCreate.toast.sent_off_already'))
      },
      send: () => this.#post(path, body),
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
    const isLatest = sent === answers
    const unsaved = revisions.note()
    // An earlier submission may have gone through instead: what was written since waits for the next edit, saved or not.
    if (unsaved.length || !isLatest) revisions.add(unsaved)
    else revisions.settle()
    if (isLatest) toast(t('roleCreate.toast.generating_role'))
    else toastLong(t('roleCreate.toast.sent_off_before'))
    return true
  }

  async #post(path: string, body: Record<string, unknown>) {
    const { sent } = this
    runInAction(() => (this.sent = answersOf(body)))
    try {
      await this.#editor.revisions.submit(() => ApiClient.doPostRequest(path, body))
    } catch (error) {
      if (error instanceof Refusal) runInAction(() => (this.sent = sent))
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
  const works = await askForWorks().catch(error => {
    // Publishing goes on without the answer.
    if (error instanceof Refusal) return
    throw error
  })
  if (!works) return
  const states = works
    .filter(work => work.characterNo === characterNo)
    .map(({ publishStatus }) => Number(publishStatus))
  return (
    states.some(state => state > PublishStatus.Draft) && !(isEdit && states.includes(PublishStatus.Draft))
  )
}
