import { Scope } from '../../../core/Scope'
import { MINUTE, SECOND } from '../../../core/time'
import type { OutgoingFrame } from '../frames'

const ANSWERED = ['hello', 'ready_new', 'abort', 'device_text', 'device_text_retry', 'device_image_text']
const LONGEST_ANSWER = 30 * SECOND
/** Who owes nothing may be silent; whether they are still there is asked from time to time. */
const QUIET_AFTER = 2 * MINUTE

interface LineHost {
  readonly isConnected: boolean
  connect(): void
}

/**
 * Whether anybody is there. A line can die and stay "open": a new router, another mobile cell. Only an answer that the
 * server owes and doesn't give shows it; then the phone connects anew.
 */
export class Line {
  readonly #socket: LineHost
  readonly #life = new Scope()
  /** Until the server says anything, it owes an answer. */
  #stopExpecting?: () => void
  /** When the server said something last. */
  heardAt = 0

  constructor(socket: LineHost) {
    this.#socket = socket
  }

  /** Comes with each packet of voice, too. */
  heard() {
    this.heardAt = Date.now()
    this.left()
  }

  /** Nobody has said anything for a while, and nobody had to. */
  get isQuiet() {
    return !this.#stopExpecting && Date.now() - this.heardAt > QUIET_AFTER
  }

  sent(frame: OutgoingFrame, hasScene: boolean) {
    if (isAnswered(frame, hasScene)) this.expectAnswer()
  }

  /** The server was asked for something, here or by a request, and will have a word to say. */
  expectAnswer() {
    if (this.#socket.isConnected)
      this.#stopExpecting ??= this.#life.after(LONGEST_ANSWER, () => this.#socket.connect())
  }

  /** Nobody waits at this socket any more. */
  left() {
    this.#stopExpecting?.()
    this.#stopExpecting = undefined
  }
}

function isAnswered(frame: OutgoingFrame, hasScene: boolean): boolean {
  if (!('type' in frame)) return false
  // Who has spoken gets an answer, and so does a phone that has no scene to show.
  if (frame.type === 'listen') return frame.state === 'stop'
  if (frame.type === 'storyboard') return !hasScene
  return ANSWERED.includes(frame.type)
}
