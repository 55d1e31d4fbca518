import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
export interface ChatLoginHost {
  readonly model: ChatScreenModel
}

/** What a sign-in or sign-out means for the home screen. */
export class ChatLogin {
  readonly #chat: ChatLoginHost

  constructor(chat: ChatLoginHost) {
    this.#chat = chat
  }

  /** The socket was lost; it comes back by itself. */
  disconnected() {}

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {}

  /** For good. */
  end() {}
}
