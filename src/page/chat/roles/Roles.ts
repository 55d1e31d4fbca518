import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
export interface RolesHost {
  readonly model: ChatScreenModel
}

/** Which role is active, the list of the others, and the way from one to the next. */
export class Roles {
  readonly #chat: RolesHost

  constructor(chat: RolesHost) {
    this.#chat = chat
  }

  /** The socket was lost; it comes back by itself. */
  disconnected() {}

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {}

  /** For good. */
  end() {}
}
