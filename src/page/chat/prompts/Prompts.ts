import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
export interface PromptsHost {
  readonly model: ChatScreenModel
}

/** Badges and questions on the home screen: unread moments, outfit pack, push permission. */
export class Prompts {
  readonly #chat: PromptsHost

  constructor(chat: PromptsHost) {
    this.#chat = chat
  }

  /** The socket was lost; it comes back by itself. */
  disconnected() {}

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {}

  /** For good. */
  end() {}
}
