import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { nameOr } from '../../../core/nameOr'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { Router } from '../../../navigation/Router'
import type { CharacterCloth } from '../../../services/outfits/CharacterCloth'
import { isDrawn, queryOutfits, withoutUnfinished } from '../../../services/outfits/drawings'
import type { Poller } from '../../../services/Poller'
import { ClothingTag, ClothTaskStatus } from '../../../services/roles/RoleCreateEnums'
import { toast, toastLoadError } from '../../../services/Toast'
import { reuseSignedUrls } from '../../../services/values/signedUrls'
import type { RoleCreateModel } from './RoleCreateModel'

/** Returns why no picture can be generated from the outfit, as part of a text key. */
export const clothFault = ({ costumeDesign, dialoguePortrait }: CharacterCloth) =>
  dialoguePortrait?.status !== ClothTaskStatus.Generated
    ? 'dialogue_failed'
    : costumeDesign?.status === ClothTaskStatus.Handling
      ? 'fullbody_failed'
      : undefined

/** Display order. Outfits whose changes were discarded aren't listed. */
const SETTLED = [ClothingTag.New, ClothingTag.Modified, ClothingTag.None]
/** A missing tag means unchanged. */
const markOf = ({ modifyTag = ClothingTag.None }: CharacterCloth) => modifyTag

/** The role's outfits, and which of them are published with it. */
export class RoleOutfits {
  readonly #model: RoleCreateModel
  readonly #poller: Poller
  clothList: readonly CharacterCloth[] = []
  /** The server has listed the outfits. Before, a draft counts as having some. */
  isKnown = false
  /** In the order of selection. */
  selectedClothIds: readonly string[] = []
  /** The last step has been opened, where outfits are selected. */
  #isSelecting = false
  /** The outfit whose page was opened: what is drawn anew there may get the same address. */
  #opened?: string

  constructor(model: RoleCreateModel, poller: Poller) {
    this.#model = model
    this.#poller = poller
    makeAutoObservable(
      this,
      { clothList: observableRef, selectedClothIds: observableRef },
      { autoBind: true },
    )
  }

  /** Loads the outfits, and polls until all of them are drawn. */
  async reqClothList() {
    await this.load().catch(toastLoadError)
    this.#opened = undefined
  }

  /** Like `reqClothList`, but rejects if the first request fails. */
  load() {
    return this.#poller.poll('outfits', this.refreshOutfits, true)
  }

  /** Resolves with true once all outfits are drawn. */
  async refreshOutfits(signal: AbortSignal): Promise<boolean> {
    const { characterNo, hasExpertDraft } = this.#model
    if (!characterNo || !hasExpertDraft) return true
    const outfits = await queryOutfits(characterNo, undefined, signal)
    runInAction(() => {
      const before = this.clothList
      const known = before.filter(({ clothNo }) => clothNo !== this.#opened)
      this.clothList = reuseSignedUrls(outfits, known.map(withoutUnfinished))
      this.isKnown = true
      if (this.#isSelecting) this.#selectNew(before)
    })
    return this.clothList.every(isDrawn)
  }

  find = (clothNo: unknown) => this.clothList.find(cloth => cloth.clothNo === clothNo)

  get pendingClothList() {
    return SETTLED.flatMap(tag => this.clothList.filter(cloth => markOf(cloth) === tag))
  }

  /** Outfits without a name get a number: the server creates the first one itself, and may not name it. */
  nameOf = (cloth: CharacterCloth): string =>
    nameOr(cloth.clothingName, FitStr('服饰') + (this.pendingClothList.indexOf(cloth) + 1 || ''))

  /**
   * Selects all outfits by default, in the server's order. Publishing removes those that aren't selected from the role.
   */
  selectAll() {
    this.#isSelecting = true
    this.selectedClothIds = this.clothList.map(({ clothNo }) => clothNo)
  }

  /** Outfits from another phone start out selected, too: the user hasn't switched them off. */
  #selectNew(before: readonly CharacterCloth[]) {
    const known = before.map(({ clothNo }) => clothNo)
    const added = this.clothList.map(({ clothNo }) => clothNo).filter(clothNo => !known.includes(clothNo))
    this.selectedClothIds = [...this.selectedClothIds.filter(this.find), ...added]
  }

  onClothSelect(clothNo: string) {
    const { selectedClothIds } = this
    const cloth = this.find(clothNo)
    if (!selectedClothIds.includes(clothNo)) this.selectedClothIds = [...selectedClothIds, clothNo]
    else if (this.#model.isEdit && cloth && markOf(cloth) === ClothingTag.None) toast('已发布的服饰必须启用')
    else this.selectedClothIds = selectedClothIds.filter(id => id !== clothNo)
  }

  onAddCloth() {
    const { characterNo, operatorSource, fullBodyImageUrl } = this.#model
    if (fullBodyImageUrl) Router.gotoPage('CostumeCreatePage', { characterNo, operatorSource })
    else toast(t('roleCreate.toast.need_fullbody_first'))
  }

  onEditCloth(clothData: CharacterCloth) {
    const { characterNo, operatorSource } = this.#model
    const { clothNo } = clothData
    this.#opened = clothNo
    Router.gotoPage('CostumeCreatePage', { characterNo, clothNo, clothData, operatorSource })
  }
}
