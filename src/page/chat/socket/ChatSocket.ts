import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
export interface ChatSocketHost {
  readonly model: ChatScreenModel
}

/** The one web socket on which the phone presents itself as a badge: opening frames, ping, reconnect, sending. */
export class ChatSocket {
  readonly #chat: ChatSocketHost

  constructor(chat: ChatSocketHost) {
    this.#chat = chat
  }

  /** The socket was lost; it comes back by itself. */
  disconnected() {}

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {}

  /** For good. */
  end() {}
}
