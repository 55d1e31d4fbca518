import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
export interface CreationsHost {
  readonly model: ChatScreenModel
}

/** Pictures and dramas that the user asks a role for: prices, sheets, orders. */
export class Creations {
  readonly #chat: CreationsHost

  constructor(chat: CreationsHost) {
    this.#chat = chat
  }

  signedOut() {
    this.#chat.model.showShortDramaModal = false
  }

  end() {}
}
