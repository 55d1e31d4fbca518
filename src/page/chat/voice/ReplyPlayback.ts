import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
export interface ReplyPlaybackHost {
  readonly model: ChatScreenModel
}

/** The spoken reply: its sentences, its sound, and the subtitle in step with it. */
export class ReplyPlayback {
  readonly #chat: ReplyPlaybackHost

  constructor(chat: ReplyPlaybackHost) {
    this.#chat = chat
  }

  /** The socket was lost; it comes back by itself. */
  disconnected() {}

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {}

  /** For good. */
  end() {}
}
