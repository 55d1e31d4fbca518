import { makeAutoObservable } from 'mobx'
import { Wallet } from '../../../services/diamonds/Wallet'
import { toastError } from '../../../services/Toast'
import { GenerationPrices } from './GenerationPrices'
import { PictureOrders } from './PictureOrders'
import { ShortDrama, type ShortDramaHost } from './ShortDrama'
import { Studio, type StudioHost } from './Studio'

/** What this part may ask of the home store. */
type CreationsHost = ShortDramaHost & StudioHost

/** Pictures and dramas that the user asks a role for: prices, sheets, orders. */
export class Creations {
  readonly #chat: CreationsHost
  readonly prices: GenerationPrices
  /** Portraits, diamonds, and what is being made. */
  readonly studio: Studio
  readonly pictures: PictureOrders
  readonly shortDrama: ShortDrama

  constructor(chat: CreationsHost) {
    this.#chat = chat
    this.prices = new GenerationPrices(chat)
    this.studio = new Studio(chat)
    this.pictures = new PictureOrders(chat, this.studio)
    this.shortDrama = new ShortDrama(chat, this.prices, this.studio)
    makeAutoObservable(
      this,
      { prices: false, studio: false, pictures: false, shortDrama: false },
      { autoBind: true },
    )
  }

  /** The choice between a selfie, a picture together and a drama. */
  openSelfieModal() {
    this.pictures.close()
    this.shortDrama.closeShortDramaModal()
    this.#chat.model.creations.showSelfieModal = true
    this.prices.loadGenerateDiamondCosts().catch(toastError)
    Wallet.refresh()
  }

  closeSelfieModal() {
    this.#chat.model.creations.showSelfieModal = false
  }

  closeMomentGeneratingModal() {
    this.#chat.model.creations.showMomentGeneratingModal = false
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
