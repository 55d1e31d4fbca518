import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { DeviceTextStatusFrame } from '../frames'
import { isAbout, type TextReply } from './TextReply'

/** The server answers what came later within moments, or something is wrong. */
const LONGEST_DOUBT = 5 * SECOND

/**
 * A message that the user went on from before the server had said anything to it. On a connection nothing overtakes
 * anything: once the server turns to what came later, it has taken the message, or never will.
 */
export class LeftBehind {
  readonly #restore: (reply: TextReply) => void
  #reply?: TextReply
  readonly #doubt = new Scope()

  constructor(restore: (reply: TextReply) => void) {
    this.#restore = restore
  }

  keep(reply: TextReply) {
    this.returnToInput()
    this.#reply = reply
    this.#doubt.after(LONGEST_DOUBT, () => this.returnToInput())
  }

  onStatus(frame: DeviceTextStatusFrame) {
    if (isAbout(frame, this.#reply) && (frame.state === 'started' || frame.state === 'succeeded')) this.drop()
  }

  /** The server has turned to what came later. Of photos it never says that it has taken them. */
  serverMovedOn() {
    if (this.#reply?.photo) this.drop()
    else this.returnToInput()
  }

  /** Whether the server has taken it won't be known any more. */
  returnToInput() {
    const reply = this.#reply
    this.drop()
    if (reply) this.#restore(reply)
  }

  drop() {
    this.#reply = undefined
    this.#doubt.clear()
  }
}
