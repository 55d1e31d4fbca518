import { Scope } from '../../../core/Scope'
import { MINUTE, SECOND } from '../../../core/time'
import type { OutgoingFrame } from '../frames'

const ANSWERED = ['hello', 'ready_new', 'abort', 'device_text', 'device_text_retry', 'device_image_text']
const LONGEST_ANSWER = 30 * SECOND
/** In the middle of an answer the server has something to say all the time, and answers other questions at once. */
const LONGEST_PAUSE = 10 * SECOND
/** When nothing is being said it may be silent for ever. Whether it is still there is asked from time to time. */
const QUIET_AFTER = 2 * MINUTE

interface SocketWatchdogHost {
  readonly isConnected: boolean
  /** The server is in the middle of an answer. */
  readonly isInSpeech: boolean
  connect(): void
}

/**
 * Finds out when the connection has died. It can die and stay "open": a new router, another mobile cell. Only an answer
 * that the server owes and doesn't give shows it; then the phone connects anew.
 */
export class SocketWatchdog {
  readonly #socket: SocketWatchdogHost
  readonly #life = new Scope()
  /** Set while the server owes an answer: ends the wait for it. */
  #stopExpecting?: () => void
  /** When the server said something last. */
  heardAt = 0

  constructor(socket: SocketWatchdogHost) {
    this.#socket = socket
  }

  /** Comes with each packet of voice, too. */
  heard() {
    this.heardAt = Date.now()
    this.expectNothing()
  }

  /** No answer is due, and nothing has come for so long that the line may be dead. */
  get isQuiet() {
    const longest = this.#socket.isInSpeech ? LONGEST_PAUSE : QUIET_AFTER
    return !this.#stopExpecting && Date.now() - this.heardAt >= longest
  }

  sent(frame: OutgoingFrame, hasScene: boolean) {
    if (isAnswered(frame, hasScene)) this.expectAnswer()
  }

  /** The server was asked for something, here or by a request, and will have a word to say. */
  expectAnswer() {
    if (!this.#socket.isConnected) return
    const longest = this.#socket.isInSpeech ? LONGEST_PAUSE : LONGEST_ANSWER
    this.#stopExpecting ??= this.#life.after(longest, () => this.#socket.connect())
  }

  /** The server has said something, or the socket is gone. */
  expectNothing() {
    this.#stopExpecting?.()
    this.#stopExpecting = undefined
  }
}

function isAnswered(frame: OutgoingFrame, hasScene: boolean): boolean {
  if (!('type' in frame)) return false
  // A phone that has no scene to show gets one.
  if (frame.type === 'storyboard') return !hasScene
  return ANSWERED.includes(frame.type)
}
