import { makeAutoObservable } from 'mobx'
import { background } from '../../core/background'
import { toastError, toastUnlessLoaded } from '../../services/Toast'
import type { ChatVM } from '../chat/ChatVM'
import { GenerationPrices } from './GenerationPrices'
import { PictureOrders } from './PictureOrders'
import { ShortDrama } from './ShortDrama'
import { Studio } from './Studio'

/** Pictures and short dramas that the user orders from a role: prices, sheets and orders. */
export class Creations {
  readonly prices: GenerationPrices
  /** The user's portraits, orders, and the status of generation. */
  readonly studio: Studio
  readonly pictures: PictureOrders
  readonly shortDrama: ShortDrama
  /** The chooser between selfie, group photo and short drama is wanted. */
  showSelfieModal = false
  /** The notice that an order was accepted is shown. */
  showMomentGeneratingModal = false
  momentGeneratingType: 'shortDrama' | 'selfie' | 'groupPhoto' = 'shortDrama'

  constructor(home: Pick<ChatVM, 'model' | 'device' | 'prompts' | 'roles' | 'sharedAlert'>) {
    this.prices = new GenerationPrices(home)
    this.studio = new Studio(home, this)
    this.pictures = new PictureOrders(home, this)
    this.shortDrama = new ShortDrama(home, this)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  openSelfieModal() {
    this.pictures.close()
    this.shortDrama.closeShortDramaModal()
    this.showSelfieModal = true
    this.askForPrices()
    this.pictures.prepare()
  }

  /** The chooser is hidden while one of its sheets is open, and returns after that. */
  get isChoosing() {
    const { pictures, shortDrama } = this
    const isOrdering =
      pictures.showRoleSelfieGenerateModal || pictures.showUserPhotoPicker || shortDrama.showShortDramaModal
    return this.showSelfieModal && !isOrdering
  }

  /** Loads the prices. The drama sheet shows a failure by itself. */
  askForPrices() {
    this.prices.loadGenerateDiamondCosts().catch(error => {
      if (!this.shortDrama.showShortDramaModal) toastError(error)
    })
  }

  /** The chooser or one of its sheets is open, and loading the prices has failed. */
  get isUnpriced() {
    const { pictures, prices, showSelfieModal } = this
    return showSelfieModal && pictures.selfiePrice === null && !prices.generateDiamondCostLoading
  }

  /** Loads again what a lost line has kept from the sheets. Fails silently: they offer a retry. */
  retry() {
    background(this.prices.renew(), 'load the prices')
    this.pictures.prepare()
  }

  /** The user's other phone may have deleted what an open sheet shows as chosen. */
  async renew(): Promise<void> {
    const { pictures, shortDrama, studio } = this
    const { showShortDramaModal, voices } = shortDrama
    await Promise.all([
      (pictures.showUserPhotoPicker || showShortDramaModal) && studio.refreshUserPhotos(),
      showShortDramaModal && voices.loadShortDramaVoices(undefined, toastUnlessLoaded(true)),
    ])
  }

  closeSelfieModal() {
    this.showSelfieModal = false
  }

  /** Replaces the chooser by the notice that an order was accepted. */
  ordered(kind: Creations['momentGeneratingType']) {
    this.showSelfieModal = false
    this.momentGeneratingType = kind
    this.showMomentGeneratingModal = true
  }

  closeMomentGeneratingModal() {
    this.showMomentGeneratingModal = false
  }

  /** Closes all sheets and notices, which belong to the previous role. */
  roleChanged() {
    this.#closeAll()
    this.studio.roleChanged()
  }

  #closeAll() {
    this.closeMomentGeneratingModal()
    this.closeSelfieModal()
    this.pictures.close()
    this.shortDrama.closeShortDramaModal()
  }

  end() {
    this.#closeAll()
    this.pictures.end()
    this.studio.end()
    this.prices.stopLoading()
  }
}
