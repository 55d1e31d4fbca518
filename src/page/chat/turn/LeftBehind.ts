import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { DeviceTextStatusFrame, TextState } from '../frames'
import { isAbout, type TextReply } from './TextReply'

/** The server answers questions within moments, or something is wrong. */
const LONGEST_DOUBT = 5 * SECOND
const TAKEN: readonly (TextState | undefined)[] = ['processing', 'started', 'succeeded']

interface LeftBehindHost {
  /** Asks the server how it stands to the message. */
  ask(reply: TextReply): void
  restore(reply: TextReply): void
}

/**
 * A message that the user went on from before the server had said anything to it. It is asked whether it has taken the
 * message: one that it hasn't goes back into the input.
 */
export class LeftBehind {
  readonly #host: LeftBehindHost
  #reply?: TextReply
  readonly #doubt = new Scope()

  constructor(host: LeftBehindHost) {
    this.#host = host
  }

  keep(reply: TextReply) {
    this.returnToInput()
    this.#reply = reply
    this.#doubt.after(LONGEST_DOUBT, () => this.returnToInput())
    if (!reply.photo) this.#host.ask(reply)
  }

  onStatus(frame: DeviceTextStatusFrame) {
    if (!isAbout(frame, this.#reply)) return
    if (TAKEN.includes(frame.state)) this.drop()
    else this.returnToInput()
  }

  /**
   * The server has turned to what came later. Nobody can ask about photos, but on a connection nothing overtakes
   * anything: it has taken this one. Without a connection it couldn't be asked about a text: now it can.
   */
  serverMovedOn() {
    if (this.#reply?.photo) this.drop()
    else if (this.#reply) this.#host.ask(this.#reply)
  }

  /** Whether the server has taken it won't be known any more. */
  returnToInput() {
    const reply = this.#reply
    this.drop()
    if (reply) this.#host.restore(reply)
  }

  drop() {
    this.#reply = undefined
    this.#doubt.clear()
  }
}
