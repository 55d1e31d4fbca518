import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../core/background'
import { type Id, sameId } from '../../core/ids'
import { LatestTask } from '../../core/LatestTask'
import { createLog } from '../../core/log'
import { UserCenter } from '../../services/account/UserCenter'
import { Wallet } from '../../services/diamonds/Wallet'
import { fetchOutfits } from '../../services/roles/CharacterDetail'
import { RoleVideoTier } from '../../services/schedule/RoleVideoTier'
import { tierPrice } from '../../services/schedule/videoSeconds'
import type { ChatVM } from '../chat/ChatVM'
import type { Creations } from './Creations'

const log = createLog('PictureOrders')

/** State of the sheets for a selfie of the role and for a group photo: price and order. */
export class PictureOrders {
  readonly #chat
  readonly #owner: Creations
  readonly #dressing = new LatestTask()
  /** Cache of the role's cut-out pictures, by outfit id. */
  readonly #cutouts = new Map<string, string>()
  /** Length of the film: selfies and group photos are short films. */
  readonly tier = new RoleVideoTier()
  showRoleSelfieGenerateModal = false
  /** Cut-out picture of the role in the current outfit; empty until loaded. */
  roleSelfieClothingUrl = ''
  roleSelfieSubmitting = false
  /** The sheet for a group photo is open. */
  showUserPhotoPicker = false
  userPhotoSubmitting = false

  constructor(chat: Pick<ChatVM, 'model' | 'device'>, owner: Creations) {
    this.#chat = chat
    this.#owner = owner
    makeAutoObservable(this, {}, { autoBind: true })
  }

  // Prices; null while unknown

  get selfiePrice() {
    const { selfieBaseDiamond, selfieCostDiamond } = this.#owner.prices
    return this.#priceOf(selfieBaseDiamond, selfieCostDiamond)
  }

  get groupPhotoPrice() {
    const { groupPhotoBaseDiamond, groupPhotoCostDiamond } = this.#owner.prices
    return this.#priceOf(groupPhotoBaseDiamond, groupPhotoCostDiamond)
  }

  #priceOf(shortest: number | null, usual: number | null) {
    return (this.tier.ready ? tierPrice(shortest, this.tier.seconds) : null) ?? usual
  }

  // Sheets

  get backgroundImage() {
    return this.#chat.model.backgroundImage
  }

  onRoleSelfiePress() {
    if (this.roleSelfieSubmitting) return
    this.showRoleSelfieGenerateModal = true
    this.prepare()
  }

  closeRoleSelfieGenerateModal() {
    this.#dressing.cancel()
    this.showRoleSelfieGenerateModal = false
  }

  /** Opens the sheet for a group photo. A user without portraits first picks one from the phone's photos. */
  async onTogetherPress(): Promise<void> {
    const { model } = this.#chat
    const { studio } = this.#owner
    const { currentRoleId } = model
    const { showSelfieModal } = this.#owner
    // False once the user has closed the chooser or switched to another role.
    const isWanted = () =>
      this.#owner.showSelfieModal === showSelfieModal && sameId(currentRoleId, model.currentRoleId)
    if (!(await studio.loadUserPhotos()) || !isWanted()) return
    if (!studio.userPhotos.length && !(await studio.onAddUserPhoto())) return
    if (!isWanted()) return
    runInAction(() => (this.showUserPhotoPicker = true))
    this.prepare()
  }

  /** Does nothing while an order is in flight: the reopened sheet could send a second one. */
  closeUserPhotoPicker() {
    if (!this.userPhotoSubmitting) this.showUserPhotoPicker = false
  }

  /** Loads what the sheets show. Also called for the chooser before them, so that no price changes under the eyes. */
  prepare() {
    Wallet.refresh()
    background(this.tier.load(this.#chat.model.currentRoleId), 'load the length of films')
    if (this.showRoleSelfieGenerateModal)
      background(this.loadRoleSelfieClothingImage(), 'load what the role wears')
  }

  /** Loads the role's cut-out picture. Optional: without it the sheet shows the scene alone. */
  async loadRoleSelfieClothingImage(): Promise<void> {
    const { model, device } = this.#chat
    const { currentStoryboardClothId: outfit } = model
    const { characterNo } = model.currentRole ?? {}
    this.roleSelfieClothingUrl = this.#cutouts.get(outfit) ?? ''
    if (!outfit || !characterNo) return
    const loaded = this.#dressing.run(
      () => fetchOutfits(characterNo, device.getUserId()),
      outfits => {
        const worn = outfits.find(({ clothId }) => String(clothId) === outfit)
        this.roleSelfieClothingUrl = worn?.transparentImageUrl ?? ''
        this.#cutouts.set(outfit, this.roleSelfieClothingUrl)
      },
      () => model.currentStoryboardClothId === outfit,
    )
    await loaded.catch(error => log.warn('no picture of the outfit', { error }))
  }

  // Order

  async onGenerateRoleSelfie(): Promise<void> {
    const canOrder = this.showRoleSelfieGenerateModal && !this.roleSelfieSubmitting
    if (!canOrder || this.selfiePrice === null) return
    this.roleSelfieSubmitting = true
    const isOrdered = await this.#order(() => this.selfiePrice)
    runInAction(() => {
      this.roleSelfieSubmitting = false
      if (isOrdered) this.#ordered('selfie')
    })
  }

  async onGenerateTogether(): Promise<void> {
    const { selectedUserPhotoId } = this.#owner.studio
    const canOrder = this.showUserPhotoPicker && !this.userPhotoSubmitting
    if (!canOrder || this.groupPhotoPrice === null || !selectedUserPhotoId) return
    this.userPhotoSubmitting = true
    const isOrdered = await this.#order(() => this.groupPhotoPrice, selectedUserPhotoId)
    runInAction(() => {
      this.userPhotoSubmitting = false
      if (isOrdered) this.#ordered('groupPhoto')
    })
  }

  async #order(price: () => number | null, photoId?: Id): Promise<boolean> {
    const { model } = this.#chat
    const { currentRoleId } = model
    const isSameUser = UserCenter.sameUserCheck()
    const { studio, prices } = this.#owner
    // Both make the price, and either may have changed while the sheet was open.
    const confirmPrice = async () => (await Promise.all([this.tier.flush(), prices.renew()]))[0]
    const isOrdered = await studio.reqSelfie({ price: () => price() ?? undefined, confirmPrice }, photoId)
    return isOrdered && isSameUser() && sameId(model.currentRoleId, currentRoleId)
  }

  #ordered(kind: 'selfie' | 'groupPhoto') {
    this.close()
    this.#owner.ordered(kind)
  }

  /** Closes the sheets after a change of role or user. An order in flight continues. */
  close() {
    this.closeRoleSelfieGenerateModal()
    this.showUserPhotoPicker = false
  }

  end() {
    this.close()
    this.tier.dispose()
  }
}
