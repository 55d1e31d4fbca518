import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { Conversation } from '../Conversation'

/** Time-out for the voice of a repeated answer. */
const VOICE_TIMEOUT = 30 * SECOND

/** An answer that the server had saved and is asked to speak again. If no voice arrives, its text is shown. */
export class SavedAnswer {
  readonly #chat: Conversation
  #text = ''
  readonly #wait = new Scope()

  constructor(chat: Conversation) {
    this.#chat = chat
  }

  hold(text: string) {
    this.drop()
    this.#text = text
    this.#wait.after(VOICE_TIMEOUT, () => this.show())
  }

  /** Shows the text: no voice will arrive. */
  show() {
    const text = this.#text
    this.drop()
    if (!text) return
    this.#chat.thinking.stop()
    this.#chat.round.showSavedReply(text)
  }

  drop() {
    this.#text = ''
    this.#wait.clear()
  }
}
