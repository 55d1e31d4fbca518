import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'

/** So long the server may take to speak an answer again. */
const VOICE_TIMEOUT = 30 * SECOND

/** An answer that the server had kept. It is spoken again; if it isn't, its text is shown all the same. */
export class SavedAnswer {
  readonly #show: (text: string) => void
  #text = ''
  readonly #wait = new Scope()

  constructor(show: (text: string) => void) {
    this.#show = show
  }

  hold(text: string) {
    this.drop()
    this.#text = text
    this.#wait.after(VOICE_TIMEOUT, () => this.show())
  }

  /** No voice comes any more. */
  show() {
    const text = this.#text
    this.drop()
    if (text) this.#show(text)
  }

  /** It is being spoken. */
  drop() {
    this.#text = ''
    this.#wait.clear()
  }
}
