import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { DeviceTextStatusFrame, TextState } from '../frames'
import { isAbout, isPhoto, type TextReply } from './TextReply'

/** Time-out for the server's answer to a question about a message. */
const LONGEST_DOUBT = 5 * SECOND
const TAKEN: readonly (TextState | undefined)[] = ['processing', 'started', 'succeeded']

interface LeftBehindHost {
  /** Asks the server for the message's state. False when the question wasn't sent. */
  requestState(reply: TextReply): boolean
  /** Milliseconds since the epoch, of the server's last frame. */
  lastFrameAt(): number
  restore(reply: TextReply): void
}

/**
 * Messages that were in doubt when the user went on: the server hadn't confirmed them yet. The server is asked about
 * each; one that it hasn't taken goes back into the input. While offline they wait for the next connection.
 */
export class LeftBehind {
  readonly #host: LeftBehindHost
  /** In the order in which they were sent. */
  #replies: TextReply[] = []
  /** Time-out for the server's answers about these messages. */
  readonly #doubt = new Scope()

  constructor(host: LeftBehindHost) {
    this.#host = host
  }

  get messages(): readonly TextReply[] {
    return this.#replies
  }

  keep(...replies: TextReply[]) {
    this.#replies.push(...replies)
    this.#ask()
  }

  #ask() {
    const isAnswerDue = this.#replies.map(reply => isPhoto(reply) || this.#host.requestState(reply))
    if (isAnswerDue.includes(true)) this.#wait(Date.now())
  }

  /**
   * If nothing at all has arrived since the question, the connection is dead: waits on, and asks again after the
   * reconnect.
   */
  #wait(askedAt: number) {
    this.#doubt.clear()
    this.#doubt.after(LONGEST_DOUBT, () =>
      this.#host.lastFrameAt() > askedAt ? this.returnToInput() : this.#wait(askedAt),
    )
  }

  onStatus(frame: DeviceTextStatusFrame) {
    const replies = this.#take(reply => isAbout(frame, reply))
    if (!TAKEN.includes(frame.state)) this.#restore(replies)
  }

  /**
   * The server has begun a new session, or understood later speech. A socket delivers in order, so photos sent before
   * have arrived. Texts may not have been asked about while offline: they are now.
   */
  serverMovedOn() {
    this.#take(isPhoto)
    this.#ask()
  }

  /** Photos go back into the input at once: they have no id by which the next connection could ask. */
  disconnected() {
    this.#doubt.clear()
    this.#restore(this.#take(isPhoto))
  }

  /** The user has sent the same words again: the earlier message is dropped. */
  saidAgain(words: string) {
    this.#take(reply => reply.value === words && !isPhoto(reply))
  }

  /** Puts all messages back into the input without waiting for the server. */
  returnToInput() {
    this.#restore(this.#take())
  }

  #restore(replies: TextReply[]) {
    for (const reply of replies.reverse()) this.#host.restore(reply)
  }

  #take(isTaken = (_reply: TextReply) => true): TextReply[] {
    const taken = this.#replies.filter(isTaken)
    this.#replies = this.#replies.filter(reply => !taken.includes(reply))
    if (!this.#replies.length) this.#doubt.clear()
    return taken
  }

  drop() {
    this.#take()
  }
}
