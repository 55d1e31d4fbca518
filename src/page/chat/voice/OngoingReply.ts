import { actionBound, makeObservable, observable } from 'mobx'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { ChatVM } from '../ChatVM'

/**
 * Seconds without a sound or a new character, after which an incomplete reply counts as broken off. Longer than the wait
 * for a sentence's voice.
 */
const LONGEST_PAUSE = 12
/** Seconds for reading the last words of a reply that is complete. */
const READING = 5

/** Whether the user still hears or reads a reply. The server may have sent all of it long before. */
export class OngoingReply {
  readonly #chat
  readonly #watch = new Scope()
  #pause = 0
  /** What was typed a second ago. */
  #typed = ''
  isOn = false

  constructor(chat: Pick<ChatVM, 'round' | 'typewriter' | 'voice'>) {
    this.#chat = chat
    makeObservable(this, { isOn: observable, goOn: actionBound, stop: actionBound })
  }

  /** False also when a reply has broken off: the role can be touched, though the server may still go on. */
  get roleSpeaking() {
    return this.isOn && this.#chat.voice.isSpeaking && !this.#chat.round.isUserRound
  }

  /** Called for each sentence that arrives. */
  goOn() {
    this.#pause = 0
    if (this.isOn) return
    this.isOn = true
    this.#watch.every(SECOND, this.#look)
  }

  #look = () => {
    const { voice, typewriter } = this.#chat
    const { text, isComplete } = typewriter
    this.#pause = voice.isSounding || text !== this.#typed ? 0 : this.#pause + 1
    this.#typed = text
    if (this.#pause >= (voice.isSpeaking || !isComplete ? LONGEST_PAUSE : READING)) this.stop()
  }

  stop() {
    this.#watch.clear()
    this.isOn = false
  }

  end() {
    this.#watch.end()
  }
}
