import { makeAutoObservable } from 'mobx'
import { Wallet } from '../../services/diamonds/Wallet'
import { toastError } from '../../services/Toast'
import type { CreationsHost } from './CreationsHost'
import { GenerationPrices } from './GenerationPrices'
import { PictureOrders } from './PictureOrders'
import { ShortDrama } from './ShortDrama'
import { Studio } from './Studio'

/** Pictures and dramas that the user asks a role for: prices, sheets, orders. */
export class Creations {
  readonly prices: GenerationPrices
  /** Portraits, diamonds, and what is being made. */
  readonly studio: Studio
  readonly pictures: PictureOrders
  readonly shortDrama: ShortDrama
  /** The choice between a selfie, a picture together and a drama. */
  showSelfieModal = false
  /** The notice that something is being made. */
  showMomentGeneratingModal = false
  momentGeneratingType: 'shortDrama' | 'selfie' | 'groupPhoto' = 'shortDrama'

  constructor(home: CreationsHost) {
    this.prices = new GenerationPrices(home)
    this.studio = new Studio(home)
    this.pictures = new PictureOrders(home, this)
    this.shortDrama = new ShortDrama(home, this)
    makeAutoObservable(
      this,
      { prices: false, studio: false, pictures: false, shortDrama: false },
      { autoBind: true },
    )
  }

  openSelfieModal() {
    this.pictures.close()
    this.shortDrama.closeShortDramaModal()
    this.showSelfieModal = true
    this.askForPrices()
    Wallet.refresh()
  }

  /** The choice makes room for the sheet that it has opened, and is back after it. */
  get isChoosing() {
    const { pictures, shortDrama } = this
    const isOrdering =
      pictures.showRoleSelfieGenerateModal || pictures.showUserPhotoPicker || shortDrama.showShortDramaModal
    return this.showSelfieModal && !isOrdering
  }

  /** Also after a failure, which the drama sheet tells by itself. */
  askForPrices() {
    this.prices.loadGenerateDiamondCosts().catch(error => {
      if (!this.shortDrama.showShortDramaModal) toastError(error)
    })
  }

  closeSelfieModal() {
    this.showSelfieModal = false
  }

  /** Its sheet has gone, and the choice goes too: a notice tells that the server is at it. */
  ordered(kind: Creations['momentGeneratingType']) {
    this.showSelfieModal = false
    this.momentGeneratingType = kind
    this.showMomentGeneratingModal = true
  }

  closeMomentGeneratingModal() {
    this.showMomentGeneratingModal = false
  }

  /** Sheets and notices are about the role before. */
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

  /** Somebody else's portraits and voices are nobody's business. */
  signedOut() {
    this.roleChanged()
    this.studio.updateUserPhotos([])
    this.shortDrama.voices.clear()
  }

  end() {
    this.#closeAll()
    this.pictures.end()
    this.studio.end()
    this.prices.stopLoading()
  }
}
