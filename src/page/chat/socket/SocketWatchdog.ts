import { Scope } from '../../../core/Scope'
import { MINUTE, SECOND } from '../../../core/time'
import type { OutgoingFrame } from '../frames'

const ANSWERED = ['hello', 'ready_new', 'abort', 'device_text', 'device_text_retry', 'device_image_text']
/** Servers may think long, answer a request elsewhere, or have nothing to say to what they didn't understand. */
const LONGEST_THOUGHT = 20 * SECOND
/** So long "ready_new" may stay without an answer. */
const LONGEST_ANSWER = 10 * SECOND
/** In the middle of an answer the server has something to say all the time. */
const LONGEST_PAUSE = 10 * SECOND
/** When nothing is being said it may be silent for ever. Whether it is still there is asked from time to time. */
const QUIET_AFTER = 2 * MINUTE

interface SocketWatchdogHost {
  readonly isConnected: boolean
  /** The server is in the middle of an answer. */
  readonly isInSpeech: boolean
  connect(): void
  /** Asks what is always answered. */
  sendReadyNew(): void
}

/**
 * Finds out when the connection has died. It can die and stay "open": a new router, another mobile cell. A server that
 * is silent for too long is asked whether it is there; only if it says nothing to that either, the phone connects anew.
 */
export class SocketWatchdog {
  readonly #socket: SocketWatchdogHost
  readonly #life = new Scope()
  /** Set while the server should say something: ends the wait for it. */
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

  /** The server was asked for something, here or by a request, and will probably have a word to say. */
  expectAnswer() {
    if (this.#socket.isConnected) this.#stopExpecting ??= this.#life.after(LONGEST_THOUGHT, this.ask)
  }

  /** Whether the server is still there. */
  ask = () => {
    this.expectNothing()
    this.#stopExpecting = this.#life.after(LONGEST_ANSWER, () => this.#socket.connect())
    this.#socket.sendReadyNew()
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
