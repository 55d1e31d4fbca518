import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
export interface TextTurnHost {
  readonly model: ChatScreenModel
}

/** One message's life: sent, acknowledged, retried, answered or given back. */
export class TextTurn {
  readonly #chat: TextTurnHost

  constructor(chat: TextTurnHost) {
    this.#chat = chat
  }

  /** The socket was lost; it comes back by itself. */
  disconnected() {}

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {}

  /** For good. */
  end() {}
}
