import { makeAutoObservable, reaction } from 'mobx'
import { Scope } from '../../../core/Scope'
import { SUBTITLE_STEP_MS } from '../ChatConstants'
import type { ChatVM } from '../ChatVM'

/**
 * Types replies that have no voice to follow. Scene and composer share this one typewriter, so that typing continues
 * when the user goes from one to the other.
 */
export class Typewriter {
  readonly #chat
  #timer = new Scope()
  /** Characters that are shown. */
  private typed = 0

  constructor(chat: Pick<ChatVM, 'model' | 'round' | 'voice'>) {
    this.#chat = chat
    makeAutoObservable(this, { start: false }, { autoBind: true })
  }

  get #isTyping() {
    return this.#subtitle === null && !this.#chat.round.showMessageImmediately
  }

  /** The part of a live reply that is typed in step with its voice; null for everything else. */
  get #subtitle() {
    const { round, voice } = this.#chat
    return round.showMessageImmediately || !round.messageText ? null : voice.synchronizedSubtitle
  }

  /** Code points, so that an emoji counts as one character. */
  get #characters() {
    return [...this.#chat.round.messageText]
  }

  /** The part of the message that is shown now. */
  get text() {
    const { messageText } = this.#chat.round
    if (this.#subtitle !== null) return this.#subtitle
    return this.#isTyping ? this.#characters.slice(0, this.typed).join('') : messageText
  }

  get isComplete() {
    return this.text === this.#chat.round.messageText
  }

  start() {
    const { model, round } = this.#chat
    const life = new Scope()
    life.own(() => this.#timer.end())
    life.own(
      reaction(
        () => ({
          text: round.messageText,
          isTyping: this.#isTyping,
          session: model.sessionId,
        }),
        (now, before) => {
          const goesOn =
            now.isTyping &&
            before?.isTyping &&
            before.session === now.session &&
            before.text !== '' &&
            now.text.startsWith(before.text)
          if (!goesOn) this.restart()
          this.#goOn()
        },
        { fireImmediately: true },
      ),
    )
    return life.end
  }

  restart() {
    this.#timer.end()
    this.typed = 0
  }

  /** Doesn't restart a running timer: frequent new text would delay the next character. */
  #goOn() {
    if (!this.#timer.isEnded || !this.#isTyping || this.typed >= this.#characters.length) return
    this.#timer = new Scope()
    this.#timer.every(SUBTITLE_STEP_MS, this.step)
  }

  step() {
    this.typed += 1
    if (this.typed >= this.#characters.length) this.#timer.end()
  }
}
