import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { DeviceTextStatusFrame, TextState } from '../frames'
import { isAbout, type TextReply } from './TextReply'

/** The server answers questions within moments, or something is wrong. */
const LONGEST_DOUBT = 5 * SECOND
const TAKEN: readonly (TextState | undefined)[] = ['processing', 'started', 'succeeded']

const isPhoto = ({ photo }: TextReply) => photo !== undefined

interface LeftBehindHost {
  /** Asks the server how it stands to the message. False when the question didn't go out. */
  ask(reply: TextReply): boolean
  /** When the server said anything last. */
  heardAt(): number
  restore(reply: TextReply): void
}

/**
 * Messages that the user went on from before the server had said anything to them. The server is asked whether it has
 * taken them: one that it hasn't goes back into the input. Without a connection they wait for the next one.
 */
export class LeftBehind {
  readonly #host: LeftBehindHost
  /** In the order in which they were sent. */
  #replies: TextReply[] = []
  /** Runs from the last question. */
  readonly #doubt = new Scope()

  constructor(host: LeftBehindHost) {
    this.#host = host
  }

  get texts(): readonly TextReply[] {
    return this.#replies.filter(reply => !isPhoto(reply))
  }

  keep(...replies: TextReply[]) {
    this.#replies.push(...replies)
    this.#ask()
  }

  #ask() {
    const isAnswerDue = this.#replies.map(reply => isPhoto(reply) || this.#host.ask(reply))
    if (isAnswerDue.includes(true)) this.#wait(Date.now())
  }

  /** Over a dead line the question didn't arrive: the next connection brings the answer. */
  #wait(askedAt: number) {
    this.#doubt.clear()
    this.#doubt.after(LONGEST_DOUBT, () =>
      this.#host.heardAt() > askedAt ? this.returnToInput() : this.#wait(askedAt),
    )
  }

  onStatus(frame: DeviceTextStatusFrame) {
    const replies = this.#take(reply => isAbout(frame, reply))
    if (!TAKEN.includes(frame.state)) this.#restore(replies)
  }

  /**
   * The server has turned to what came later. Nobody can ask about photos, but on a connection nothing overtakes
   * anything: it has taken them. Without a connection it couldn't be asked about texts: now it can.
   */
  serverMovedOn() {
    this.#take(isPhoto)
    this.#ask()
  }

  /** The next connection can't be asked about photos. */
  disconnected() {
    this.#doubt.clear()
    this.#restore(this.#take(isPhoto))
  }

  /** The user has said the same words once more. */
  saidAgain(words: string) {
    this.#take(reply => reply.value === words && !isPhoto(reply))
  }

  /** Nobody will learn any more whether the server has taken them. */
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
