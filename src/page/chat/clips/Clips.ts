import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
export interface ClipsHost {
  readonly model: ChatScreenModel
}

/** Which clip the role shows: calm, an expression, or the cut-scene over it. */
export class Clips {
  readonly #chat: ClipsHost

  constructor(chat: ClipsHost) {
    this.#chat = chat
  }

  /** The socket was lost; it comes back by itself. */
  disconnected() {}

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {}

  /** For good. */
  end() {}
}
