import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
export interface SceneHost {
  readonly model: ChatScreenModel
}

/** Which scene is shown: cached, pushed or asked for, and what the server is told of it. */
export class Scene {
  readonly #chat: SceneHost

  constructor(chat: SceneHost) {
    this.#chat = chat
  }

  /** The socket was lost; it comes back by itself. */
  disconnected() {}

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {}

  /** For good. */
  end() {}
}
