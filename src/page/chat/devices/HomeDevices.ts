import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
export interface HomeDevicesHost {
  readonly model: ChatScreenModel
}

/** The badges beside the phone: choosing, adding and naming one. */
export class HomeDevices {
  readonly #chat: HomeDevicesHost

  constructor(chat: HomeDevicesHost) {
    this.#chat = chat
  }

  /** The socket was lost; it comes back by itself. */
  disconnected() {}

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {}

  /** For good. */
  end() {}
}
