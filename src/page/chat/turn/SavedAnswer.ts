import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { ChatVM } from '../ChatVM'

/** Time-out for the voice of a repeated answer. */
const VOICE_TIMEOUT = 30 * SECOND

/** An answer that the server had saved and is asked to speak again. If no voice arrives, its text is shown. */
export class SavedAnswer {
  readonly #chat
  #text = ''
  readonly #wait = new Scope()

  constructor(chat: Pick<ChatVM, 'lastReply' | 'thinking'>) {
    this.#chat = chat
  }

  showUnlessSpoken(text: string) {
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
    this.#chat.lastReply.show(text)
  }

  drop() {
    this.#text = ''
    this.#wait.clear()
  }
}
