import { makeAutoObservable } from 'mobx'
import { toastError } from '../../../services/Toast'
import { GenerationPrices } from './GenerationPrices'
import { ShortDrama, type ShortDramaHost } from './ShortDrama'

/** What this part may ask of the home store. */
type CreationsHost = ShortDramaHost

/** Pictures and dramas that the user asks a role for: prices, sheets, orders. */
export class Creations {
  readonly #chat: CreationsHost
  readonly prices: GenerationPrices
  readonly shortDrama: ShortDrama

  constructor(chat: CreationsHost) {
    this.#chat = chat
    this.prices = new GenerationPrices(chat)
    this.shortDrama = new ShortDrama(chat, this.prices)
    makeAutoObservable(this, { prices: false, shortDrama: false }, { autoBind: true })
  }

  /** The choice between a selfie, a picture together and a drama. */
  openSelfieModal() {
    this.shortDrama.closeShortDramaModal()
    this.#chat.model.creations.showSelfieModal = true
    this.prices.loadGenerateDiamondCosts().catch(toastError)
  }

  closeSelfieModal() {
    this.#chat.model.creations.showSelfieModal = false
  }

  /** The choice stays open behind the notice that it led to. */
  closeMomentGeneratingModal() {
    this.#chat.model.creations.showMomentGeneratingModal = false
    this.closeSelfieModal()
  }

  /** Sheets and notices are about the role before. */
  roleChanged() {
    if (this.#chat.model.creations.showMomentGeneratingModal) this.closeMomentGeneratingModal()
    this.shortDrama.closeShortDramaModal()
  }

  signedOut() {
    this.roleChanged()
    this.shortDrama.voices.clear()
  }

  end() {
    this.shortDrama.closeShortDramaModal()
    this.prices.stopLoading()
  }
}
