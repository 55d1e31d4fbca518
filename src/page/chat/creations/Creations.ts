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

  /** The socket was lost; it comes back by itself. */
  disconnected() {}

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {}

  /** For good. */
  end() {}
}
