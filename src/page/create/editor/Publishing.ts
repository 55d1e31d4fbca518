import { makeAutoObservable } from 'mobx'
import { Notice } from '../../../components/diamonds/Till'
import { THINGS } from '../../../components/diamonds/things'
import { BaseConfig } from '../../../config/BaseConfig'
import { type TextKey, t } from '../../../i18n/KeyedI18n'
import { PageStackTracker } from '../../../navigation/PageStackTracker'
import { Router } from '../../../navigation/Router'
import { isDrawn } from '../../../services/outfits/drawings'
import { ApiClient } from '../../../services/requests/ApiClient'
import { isRefusal, Refusal } from '../../../services/requests/ApiResponse'
import { quickToExpert, writeQuick } from '../../../services/roles/form/answers'
import { PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { askForWorks } from '../../../services/roles/works'
import { toast, toastError, toastLong } from '../../../services/Toast'
import type { CreationSteps } from './CreationSteps'
import type { DetailImages } from './DetailImages'
import type { FormChecks } from './FormChecks'
import type { Overlays } from './Overlays'
import type { QuickPortrait } from './QuickPortrait'
import type { RoleCreateModel } from './RoleCreateModel'
import type { RoleDrafts } from './RoleDrafts'
import { clothFault, type RoleOutfits } from './RoleOutfits'
import type { RolePrices } from './RolePrices'

/** The servers don't accept what was written, and say where. */
const CONTENT_REFUSED = 20023

interface PublishingHost {
  readonly model: RoleCreateModel
  readonly overlays: Overlays
  readonly checks: FormChecks
  readonly drafts: RoleDrafts
  readonly outfits: RoleOutfits
  readonly prices: RolePrices
  readonly portrait: QuickPortrait
  readonly detailImages: DetailImages
  readonly steps: Pick<CreationSteps, 'wayOut' | 'leaveWords'>
  close(): void
}

/** Sends the finished role off: from then on the servers make it. */
export class Publishing {
  readonly #editor: PublishingHost
  /** The role as it was last sent from here. */
  #sent?: object

  constructor(editor: PublishingHost) {
    this.#editor = editor
    makeAutoObservable(this, {}, { autoBind: true })
  }

  async publishQuickCharacter() {
    const { overlays, checks, drafts, portrait, prices } = this.#editor
    // Nobody pays a price that they haven't seen: it stands on the button from now on.
    if (prices.quickCreateFirstDiscountUsed === undefined) {
      await overlays.covering(prices.reqQuickCreateFirstDiscountUsed)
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
    // An editor that stayed below would sell the same role again.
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

  /** Each outfit that goes along has to be drawn, and the role needs its pictures. */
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

  /** Resolves with whether the role is on its way: then the editor has done its work. */
  async #send(path: string, price: number, body: { characterNo: string }): Promise<boolean> {
    const { model, drafts, prices, steps } = this.#editor
    const { characterNo } = body
    const answers = answersOf(body)
    const thing = model.isEdit ? THINGS.changeOfRole(characterNo, answers) : THINGS.ownRole(characterNo)
    // A role that is changed was sent off before.
    const wasSent = async () => !model.isEdit && (await isSentOff(characterNo))
    const isSent = await prices.spend(thing, {
      price,
      async prepare() {
        // Another phone has sent it off.
        if (await wasSent()) throw new Notice(t('roleCreate.toast.sent_off_already'))
      },
      send: () => {
        this.#sent = body
        return ApiClient.doPostRequest(path, body)
      },
      isThere: async () => (await wasSent()) || undefined,
      refused(error) {
        if (isRefusal(error, CONTENT_REFUSED)) drafts.tellRefusal(error, t('roleCreate.alert.create_failed'))
        else toastError(error)
      },
    })
    if (!isSent) return false
    // From an editor that has closed since. It may have had other words: these stay in view.
    if (!this.#sent && !model.isEdit) {
      toastLong(t('roleCreate.toast.sent_off_already'))
      return false
    }
    steps.wayOut.open()
    // An earlier press has come through after all.
    if (this.#sent && answersOf(this.#sent) !== answers) {
      steps.leaveWords(this.#sent, body)
      toastLong(t('roleCreate.toast.sent_off_before'))
    } else toast(t('roleCreate.toast.generating_role'))
    return true
  }
}

/** What people have written. The app's version and the bill change by themselves. */
const answersOf = (body: object) =>
  JSON.stringify(body, (key, value) =>
    key === 'appRnVersion' || key === 'creationSettlement' ? undefined : value,
  )

/** Whether it is being made, or out: among the newest works then. */
async function isSentOff(characterNo: string) {
  // Who can't be told publishes all the same.
  const works = await askForWorks({ pageNum: 1, pageSize: 20 }).catch(error => {
    if (error instanceof Refusal) return []
    throw error
  })
  return works.some(
    work => work.characterNo === characterNo && Number(work.publishStatus) > PublishStatus.Draft,
  )
}
