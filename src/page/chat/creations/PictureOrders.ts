import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { sameId } from '../../../core/ids'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { Wallet } from '../../../services/diamonds/Wallet'
import { fetchOutfits } from '../../../services/roles/CharacterDetail'
import { RoleVideoTier } from '../../../services/schedule/RoleVideoTier'
import { tierPrice } from '../../../services/schedule/videoSeconds'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Connection } from '../connection/Connection'
import type { Studio } from './Studio'

const log = createLog('PictureOrders')

interface PictureOrdersHost {
  readonly model: ChatScreenModel
  readonly connection: Pick<Connection, 'getUserId'>
}

/** The sheets in which a selfie of the role, or a picture of the two together, is priced and ordered. */
export class PictureOrders {
  readonly #chat: PictureOrdersHost
  readonly #studio: Studio
  readonly #dressing = new Latest()
  /** Cut-outs by outfit. */
  readonly #cutouts = new Map<string, string>()
  /** Both are short films: how long. */
  readonly tier = new RoleVideoTier()

  constructor(chat: PictureOrdersHost, studio: Studio) {
    this.#chat = chat
    this.#studio = studio
    makeAutoObservable(this, { tier: false }, { autoBind: true })
  }

  // Prices: nothing when they aren't known

  get selfiePrice() {
    const { selfieBaseDiamond, selfieCostDiamond } = this.#chat.model.creations
    return this.#priceOf(selfieBaseDiamond, selfieCostDiamond)
  }

  get groupPhotoPrice() {
    const { groupPhotoBaseDiamond, groupPhotoCostDiamond } = this.#chat.model.creations
    return this.#priceOf(groupPhotoBaseDiamond, groupPhotoCostDiamond)
  }

  #priceOf(shortest: number | null, usual: number | null) {
    return (this.tier.ready ? tierPrice(shortest, this.tier.seconds) : null) ?? usual
  }

  // The sheets

  onRoleSelfiePress() {
    const { creations } = this.#chat.model
    if (creations.roleSelfieSubmitting) return
    creations.showRoleSelfieGenerateModal = true
    background(this.loadRoleSelfieClothingImage(), 'load what the role wears')
    this.#prepare()
  }

  closeRoleSelfieGenerateModal() {
    this.#dressing.cancel()
    this.#chat.model.creations.showRoleSelfieGenerateModal = false
  }

  /** Whoever has no portrait yet is led to their photos at once. */
  async onTogetherPress(): Promise<void> {
    const { model } = this.#chat
    const { creations, currentRoleId } = model
    if (!(await this.#studio.loadUserPhotos())) return
    if (!creations.userPhotos.length && !(await this.#studio.onAddUserPhoto())) return
    if (!sameId(currentRoleId, model.currentRoleId)) return
    runInAction(() => {
      creations.showUserPhotoPicker = true
    })
    this.#prepare()
  }

  /** Not while an order is on its way: opened again, the sheet would send a second one. */
  closeUserPhotoPicker() {
    const { creations } = this.#chat.model
    if (!creations.userPhotoSubmitting) creations.showUserPhotoPicker = false
  }

  #prepare() {
    Wallet.refresh()
    background(this.tier.load(this.#chat.model.currentRoleId), 'load the length of films')
  }

  /** The cut-out is a nicety: without it the sheet shows the scene alone. */
  async loadRoleSelfieClothingImage(): Promise<void> {
    const { model, connection } = this.#chat
    const { creations, currentStoryboardClothId: outfit } = model
    const { characterNo } = model.currentRole ?? {}
    creations.roleSelfieClothingUrl = this.#cutouts.get(outfit) ?? ''
    if (!outfit || !characterNo) return
    const loaded = this.#dressing.run(
      () => fetchOutfits(characterNo, connection.getUserId()),
      outfits => {
        const worn = outfits.find(({ clothId }) => String(clothId) === outfit)
        creations.roleSelfieClothingUrl = worn?.transparentImageUrl ?? ''
        this.#cutouts.set(outfit, creations.roleSelfieClothingUrl)
      },
      () => model.currentStoryboardClothId === outfit,
    )
    await loaded.catch(error => log.warn('no picture of the outfit', { error }))
  }

  // The order

  async onGenerateRoleSelfie(): Promise<void> {
    const { creations } = this.#chat.model
    const canOrder = creations.showRoleSelfieGenerateModal && !creations.roleSelfieSubmitting
    if (!canOrder || this.selfiePrice === null) return
    creations.roleSelfieSubmitting = true
    const isOrdered = await this.#order()
    runInAction(() => {
      creations.roleSelfieSubmitting = false
      if (isOrdered) this.#ordered('selfie')
    })
  }

  async onGenerateTogether(): Promise<void> {
    const { creations } = this.#chat.model
    const { selectedUserPhotoId } = creations
    const canOrder = creations.showUserPhotoPicker && !creations.userPhotoSubmitting
    if (!canOrder || this.groupPhotoPrice === null || !selectedUserPhotoId) return
    creations.userPhotoSubmitting = true
    const isOrdered = await this.#order(selectedUserPhotoId)
    runInAction(() => {
      creations.userPhotoSubmitting = false
      if (isOrdered) this.#ordered('groupPhoto')
    })
  }

  /** The price holds only for the length that the server knows. */
  async #order(...portrait: Parameters<Studio['reqSelfie']>): Promise<boolean> {
    const { model } = this.#chat
    const { currentRoleId } = model
    const isOrdered = (await this.tier.flush()) && (await this.#studio.reqSelfie(...portrait))
    return isOrdered && sameId(model.currentRoleId, currentRoleId)
  }

  #ordered(kind: 'selfie' | 'groupPhoto') {
    const { creations } = this.#chat.model
    this.close()
    creations.showSelfieModal = false
    creations.momentGeneratingType = kind
    creations.showMomentGeneratingModal = true
  }

  close() {
    this.closeRoleSelfieGenerateModal()
    this.closeUserPhotoPicker()
  }

  end() {
    this.close()
    this.tier.dispose()
  }
}
