import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
export interface ConnectionHost {
  readonly model: ChatScreenModel
}

/** Gets the phone's virtual device and connects it; retries a cold start. */
export class Connection {
  readonly #chat: ConnectionHost

  constructor(chat: ConnectionHost) {
    this.#chat = chat
  }

  /** The socket was lost; it comes back by itself. */
  disconnected() {}

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {}

  /** For good. */
  end() {}
}
