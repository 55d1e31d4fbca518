import { makeAutoObservable, runInAction } from 'mobx'
import { showSaveError } from '../../../components/dialogs/LeaveGuard'
import { BaseConfig } from '../../../config/BaseConfig'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { PageStackTracker } from '../../../navigation/PageStackTracker'
import { Router } from '../../../navigation/Router'
import { Notice } from '../../../services/diamonds/Checkout'
import { PAID_ITEMS } from '../../../services/diamonds/paidItems'
import { outcomeOf, type PaidOrder, paidOrders } from '../../../services/diamonds/paidOrders'
import { isDrawn } from '../../../services/outfits/drawings'
import { ApiClient } from '../../../services/requests/ApiClient'
import { isRefusal, Refusal } from '../../../services/requests/ApiResponse'
import { quickToExpert, writeQuick } from '../../../services/roles/form/answers'
import { PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { fetchWorks } from '../../../services/roles/works'
import { toast, toastError, toastLong } from '../../../services/Toast'
import type { RoleCreateVM } from './RoleCreateVM'
import { clothFault } from './RoleOutfits'

/** Response code for refused texts; the message names their fields. */
const CONTENT_REFUSED = 20023

/**
 * Submits the finished role, which the server then generates. That closes its draft: the next edit starts from the
 * published role.
 */
export class Publishing {
  readonly #editor: RoleCreateVM
  /** A submission without a response. */
  #unclear?: PaidOrder

  constructor(editor: RoleCreateVM) {
    this.#editor = editor
    makeAutoObservable(this, {}, { autoBind: true })
  }

  #isSubmitted = () => {
    const { characterNo, isEdit } = this.#editor.model
    return wasSubmitted(characterNo, isEdit)
  }

  /** Closes the editor if the role was submitted from another phone. Resolves with whether it was. */
  async closeIfSubmitted(): Promise<boolean> {
    const isSubmitted = await this.#isSubmitted().catch(error => {
      // Publishing goes on without the answer.
      if (error instanceof Refusal) return false
      throw error
    })
    const { model, close, steps, leaveGuard } = this.#editor
    if (isSubmitted && !leaveGuard.isOpen) {
      // The next edit has what was written in this one, but nothing of a new role's draft.
      const isKept = model.isEdit && steps.loss
      toastLong(t(`roleCreate.toast.sent_off_${isKept ? 'before' : 'already'}`))
      steps.leaveClosedDraft(close)
    }
    return isSubmitted
  }

  get #paidItem() {
    const { characterNo, isEdit } = this.#editor.model
    return isEdit ? PAID_ITEMS.changeOfRole(characterNo) : PAID_ITEMS.ownRole(characterNo)
  }

  /**
   * A submission without a response may close the draft minutes later, with all that is written meanwhile. If there is
   * one, perhaps of an editor that has closed, a notice takes the place of the form until the outcome is known.
   */
  async pollSubmission(): Promise<void> {
    const { name } = this.#paidItem
    this.#unclear = (await paidOrders.read()).find(({ thing }) => thing === name)
    if (!this.#unclear) return
    const { model, poller } = this.#editor
    model.setStatus('sent')
    background(poller.poll('submission', this.findOut), 'ask whether the role was submitted')
  }

  /** Resolves with whether the outcome is known. */
  async findOut(): Promise<boolean> {
    const { model, close, steps } = this.#editor
    const order = this.#unclear!
    const outcome = await outcomeOf(order, this.#isSubmitted)
    if (outcome === 'pending') return false
    if (model.status !== 'sent') return true
    await paidOrders.remove(order)
    runInAction(() => {
      if (outcome === 'delivered') return this.#succeed(close)
      if (outcome === 'unknown') toastLong(t('common.text.order_uncertain'))
      // An edit without changes may be a new one, begun after the role went off.
      else if (!model.isEdit || steps.loss) toast(t('roleCreate.alert.create_failed'))
      model.setStatus('ready')
    })
    return true
  }

  #succeed(close: () => void) {
    toast(t('roleCreate.toast.generating_role'))
    this.#editor.steps.leaveClosedDraft(close, this.#editor.model.creationMode)
  }

  #showWorks = () => {
    if (PageStackTracker.getComponentId('MyWorkPage')) Router.runPopToAction('MyWorkPage')
    // Closes the editor below, which could submit the same role again.
    else Router.gotoPage('MyWorkPage', {}, this.#editor.close)
  }

  async publishQuickCharacter() {
    const { alert, overlays, checks, drafts, portrait, prices, leaveGuard } = this.#editor
    // Shows a late price on the button first, so that the user never pays an unseen one.
    if (prices.quickCreateFirstDiscountUsed === undefined) {
      await overlays.showWhile(() => prices.load(toastError))
      if (prices.quickCost) toastLong(t('common.text.price_arrived'))
      return
    }
    if (!checks.pass()) return
    if (!portrait.quickDialogueClothingImage) return toast(t('roleCreate.toast.upload_dialogue_first'))
    const shownPrice = prices.quickCost
    await overlays.showWhile(async () => {
      try {
        // Publishing the short form would close the draft of the long one.
        if (await drafts.switchIfEditedElsewhere('expert')) return
        if (!portrait.quickClothNo) await portrait.findOutfit()
      } catch (error) {
        return toastError(error)
      }
      if (!portrait.quickClothNo) return toast(t('roleCreate.toast.dialogue_processing'))
      try {
        await drafts.save()
      } catch (error) {
        return showSaveError(alert, error, drafts.onSave, drafts.tellRefusal)
      }
      if (leaveGuard.isOpen) return
      if (prices.quickCost > shownPrice) return toastLong(t('common.text.price_arrived'))
      await this.#send('/api/character/publishQuickCharacter', prices.quickCost, this.#quickBody())
    })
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
    const { alert, model, overlays, outfits, drafts, prices } = this.#editor
    const fault = this.#expertFault()
    if (fault) return toast(fault)
    const publish = async () => {
      const shownPrice = prices.createRoleCost
      const { selectedClothIds } = outfits
      // The server removes all outfits that aren't selected, also those drawn on another phone meanwhile.
      await Promise.all([outfits.load(), drafts.mergeServerDraft()])
      const { expert } = model.forms
      if (expert.hasConflict() && (await this.closeIfSubmitted())) return
      expert.throwOnConflict()
      const newFault = this.#expertFault(selectedClothIds)
      if (newFault) return toast(newFault)
      if (prices.createRoleCost > shownPrice) return toastLong(t('common.text.price_arrived'))
      const body = {
        characterNo: model.characterNo,
        appRnVersion: BaseConfig.appVersion,
        ...drafts.expertBody(),
      }
      await this.#send('/api/character/updateCharacter', prices.createRoleCost, body)
    }
    const save = () => drafts.canSave('expert') && drafts.onSave()
    await overlays.showWhile(publish).catch(error => showSaveError(alert, error, save))
  }

  /** Returns why the role can't be published: all selected outfits have to be drawn, and both pictures generated. */
  #expertFault(selectedClothIds = this.#editor.outfits.selectedClothIds): string | undefined {
    const { outfits, detailImages } = this.#editor
    const { clothList } = outfits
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

  async #send(path: string, price: number, body: Record<string, unknown>) {
    const { model, drafts, prices, close } = this.#editor
    const isSent = await prices.spend(this.#paidItem, {
      price: () => price,
      prepare: async () => {
        // Without an answer nothing is sent: the server may accept, and charge, it again.
        if (await this.closeIfSubmitted()) throw new Notice()
      },
      send: () => model.forms[model.creationMode].save(() => ApiClient.mutate(path, body)),
      wasDelivered: this.#isSubmitted,
      isFollowed: true,
      onRefused(error) {
        if (isRefusal(error, CONTENT_REFUSED)) drafts.tellRefusal(error, t('roleCreate.alert.create_failed'))
        else toastError(error)
      },
    })
    if (isSent) this.#succeed(model.isQuickMode ? this.#showWorks : close)
    else await this.pollSubmission()
  }
}

/**
 * Returns whether the role is being generated or published; it is then among the newest works. An edit of a published
 * role has a draft row of its own until it is submitted.
 */
async function wasSubmitted(characterNo: string, isEdit: boolean) {
  const states = (await fetchWorks())
    .filter(work => work.characterNo === characterNo)
    .map(({ publishStatus }) => Number(publishStatus))
  return (
    states.some(state => state > PublishStatus.Draft) && !(isEdit && states.includes(PublishStatus.Draft))
  )
}
