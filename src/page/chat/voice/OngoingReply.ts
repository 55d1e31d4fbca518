import { actionBound, makeObservable, observable } from 'mobx'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { ChatVM } from '../ChatVM'

/** Seconds without a sound or a new character, after which a reply that the server doesn't end holds nobody up. */
const LONGEST_PAUSE = 10

/** Whether the user still hears or reads a reply. The server may have sent all of it long before. */
export class OngoingReply {
  readonly #chat
  readonly #watch = new Scope()
  #pause = 0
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
    this.#pause = voice.isSounding || !typewriter.isComplete ? 0 : this.#pause + 1
    if (this.#pause >= (voice.isSpeaking ? LONGEST_PAUSE : 1)) this.stop()
  }

  stop() {
    this.#watch.clear()
    this.isOn = false
  }

  end() {
    this.#watch.end()
  }
}
