import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../core/background'
import { type Id, sameId } from '../../core/ids'
import { Latest } from '../../core/Latest'
import { createLog } from '../../core/log'
import { UserCenter } from '../../services/account/UserCenter'
import { Wallet } from '../../services/diamonds/Wallet'
import { fetchOutfits } from '../../services/roles/CharacterDetail'
import { RoleVideoTier } from '../../services/schedule/RoleVideoTier'
import { tierPrice } from '../../services/schedule/videoSeconds'
import type { CreationsHost } from './CreationsHost'
import type { GenerationPrices } from './GenerationPrices'
import type { Studio } from './Studio'

const log = createLog('PictureOrders')

/** What the rest of the creations does for it. */
interface PictureOrdersOwner {
  readonly prices: GenerationPrices
  readonly studio: Studio
  /** A notice tells that the server is at it. */
  ordered(kind: 'selfie' | 'groupPhoto'): void
}

/** The sheets in which a selfie of the role, or a picture of the two together, is priced and ordered. */
export class PictureOrders {
  readonly #chat: CreationsHost
  readonly #owner: PictureOrdersOwner
  readonly #dressing = new Latest()
  /** Cut-outs by outfit. */
  readonly #cutouts = new Map<string, string>()
  /** Both are short films: how long. */
  readonly tier = new RoleVideoTier()
  showRoleSelfieGenerateModal = false
  /** The role in what it wears right now, cut out; empty until it is known. */
  roleSelfieClothingUrl = ''
  roleSelfieSubmitting = false
  /** The choice of the user's portrait for a picture together. */
  showUserPhotoPicker = false
  userPhotoSubmitting = false

  constructor(chat: CreationsHost, owner: PictureOrdersOwner) {
    this.#chat = chat
    this.#owner = owner
    makeAutoObservable(this, { tier: false }, { autoBind: true })
  }

  // Prices: nothing when they aren't known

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

  // The sheets

  /** The scene in which the role stands. */
  get backgroundImage() {
    return this.#chat.model.backgroundImage
  }

  onRoleSelfiePress() {
    if (this.roleSelfieSubmitting) return
    this.showRoleSelfieGenerateModal = true
    background(this.loadRoleSelfieClothingImage(), 'load what the role wears')
    this.#prepare()
  }

  closeRoleSelfieGenerateModal() {
    this.#dressing.cancel()
    this.showRoleSelfieGenerateModal = false
  }

  /** Whoever has no portrait yet is led to their photos at once. */
  async onTogetherPress(): Promise<void> {
    const { model } = this.#chat
    const { studio } = this.#owner
    const { currentRoleId } = model
    const isSameRole = () => sameId(currentRoleId, model.currentRoleId)
    if (!(await studio.loadUserPhotos()) || !isSameRole()) return
    if (!studio.userPhotos.length && !(await studio.onAddUserPhoto())) return
    if (!isSameRole()) return
    runInAction(() => {
      this.showUserPhotoPicker = true
    })
    this.#prepare()
  }

  /** Not while an order is on its way: opened again, the sheet would send a second one. */
  closeUserPhotoPicker() {
    if (!this.userPhotoSubmitting) this.showUserPhotoPicker = false
  }

  #prepare() {
    Wallet.refresh()
    background(this.tier.load(this.#chat.model.currentRoleId), 'load the length of films')
  }

  /** The cut-out is a nicety: without it the sheet shows the scene alone. */
  async loadRoleSelfieClothingImage(): Promise<void> {
    const { model, connection } = this.#chat
    const { currentStoryboardClothId: outfit } = model
    const { characterNo } = model.currentRole ?? {}
    this.roleSelfieClothingUrl = this.#cutouts.get(outfit) ?? ''
    if (!outfit || !characterNo) return
    const loaded = this.#dressing.run(
      () => fetchOutfits(characterNo, connection.getUserId()),
      outfits => {
        const worn = outfits.find(({ clothId }) => String(clothId) === outfit)
        this.roleSelfieClothingUrl = worn?.transparentImageUrl ?? ''
        this.#cutouts.set(outfit, this.roleSelfieClothingUrl)
      },
      () => model.currentStoryboardClothId === outfit,
    )
    await loaded.catch(error => log.warn('no picture of the outfit', { error }))
  }

  // The order

  async onGenerateRoleSelfie(): Promise<void> {
    const { selfiePrice } = this
    const canOrder = this.showRoleSelfieGenerateModal && !this.roleSelfieSubmitting
    if (!canOrder || selfiePrice === null) return
    this.roleSelfieSubmitting = true
    const isOrdered = await this.#order(selfiePrice)
    runInAction(() => {
      this.roleSelfieSubmitting = false
      if (isOrdered) this.#ordered('selfie')
    })
  }

  async onGenerateTogether(): Promise<void> {
    const { groupPhotoPrice } = this
    const { selectedUserPhotoId } = this.#owner.studio
    const canOrder = this.showUserPhotoPicker && !this.userPhotoSubmitting
    if (!canOrder || groupPhotoPrice === null || !selectedUserPhotoId) return
    this.userPhotoSubmitting = true
    const isOrdered = await this.#order(groupPhotoPrice, selectedUserPhotoId)
    runInAction(() => {
      this.userPhotoSubmitting = false
      if (isOrdered) this.#ordered('groupPhoto')
    })
  }

  /** The price holds only for the length that the server knows. */
  async #order(price: number, photoId?: Id): Promise<boolean> {
    const { model } = this.#chat
    const { currentRoleId } = model
    const token = UserCenter.authToken()
    const isOrdered = (await this.tier.flush()) && (await this.#owner.studio.reqSelfie(price, photoId))
    return isOrdered && UserCenter.authToken() === token && sameId(model.currentRoleId, currentRoleId)
  }

  #ordered(kind: 'selfie' | 'groupPhoto') {
    this.close()
    this.#owner.ordered(kind)
  }

  /** The role or the user has gone. An order on its way goes on. */
  close() {
    this.closeRoleSelfieGenerateModal()
    this.showUserPhotoPicker = false
  }

  end() {
    this.close()
    this.tier.dispose()
  }
}
