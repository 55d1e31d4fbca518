import { Scope } from '../../../core/Scope'
import { MINUTE, SECOND } from '../../../core/time'
import type { OutgoingFrame } from '../frames'
import type { ChatSocket } from './ChatSocket'

const ANSWERED = ['hello', 'ready_new', 'abort', 'device_text', 'device_text_retry', 'device_image_text']
/**
 * Time-out for an expected frame. The server may think long, answer another request first, or not react to speech that
 * it didn't understand.
 */
const FRAME_TIMEOUT = 20 * SECOND
/** Time-out for the answer to "ready_new"; then the phone reconnects. */
const PROBE_TIMEOUT = 10 * SECOND
/** Longest silence in the middle of a reply. Asked about once: a server that answers may never end the reply. */
const LONGEST_PAUSE = 10 * SECOND
/** Longest silence while no reply is due. Doubles from the third probe in a row on: each answer lists all roles. */
const QUIET_AFTER = 2 * MINUTE
const LONGEST_QUIET = 16 * MINUTE

/**
 * Detects a dead connection: after a change of router or mobile cell a socket can stay "open" without working. When the
 * server is silent for too long, the watchdog sends "ready_new"; without an answer to that it reconnects.
 */
export class SocketWatchdog {
  readonly #socket: ChatSocket
  readonly #life = new Scope()
  /** Cancels the running time-out; set while a frame from the server is expected. */
  #stopExpecting?: () => void
  /** Milliseconds since the epoch, of the last frame or packet. */
  lastFrameAt = 0
  /** Number of probes since the phone last expected anything else, or the role last said something. */
  #probes = 0

  constructor(socket: ChatSocket) {
    this.#socket = socket
  }

  /** Called for each frame and each voice packet. */
  frameReceived() {
    this.lastFrameAt = Date.now()
    this.expectNothing()
  }

  /** Called for each sentence of a reply. */
  sentenceReceived() {
    this.#probes = 0
  }

  /** True when no answer is due and the silence has lasted so long that the connection may be dead. */
  get isQuiet() {
    const quiet = Math.min(LONGEST_QUIET, QUIET_AFTER * 2 ** Math.max(0, this.#probes - 2))
    const longest = this.#socket.isInSpeech && !this.#probes ? LONGEST_PAUSE : quiet
    return !this.#stopExpecting && Date.now() - this.lastFrameAt >= longest
  }

  sent(frame: OutgoingFrame, hasScene: boolean) {
    if (isAnswered(frame, hasScene)) this.expectAnswer()
  }

  /** Starts the time-out for a frame after something was sent on the socket or by a request. */
  expectAnswer() {
    if (!this.#socket.isConnected || this.#stopExpecting) return
    this.#probes = 0
    this.#stopExpecting = this.#life.after(FRAME_TIMEOUT, this.probe)
  }

  /** Checks whether the server still answers. */
  probe = () => {
    this.expectNothing()
    this.#probes++
    this.#stopExpecting = this.#life.after(PROBE_TIMEOUT, () => this.#socket.connect())
    this.#socket.sendReadyNew()
  }

  /** Cancels the time-out: a frame has arrived, or the socket is closed. */
  expectNothing() {
    this.#stopExpecting?.()
    this.#stopExpecting = undefined
  }
}

function isAnswered(frame: OutgoingFrame, hasScene: boolean): boolean {
  if (!('type' in frame)) return false
  // The server answers with a scene only if the phone shows none.
  if (frame.type === 'storyboard') return !hasScene
  return ANSWERED.includes(frame.type)
}
