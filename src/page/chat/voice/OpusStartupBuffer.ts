import { Scope } from '../../../core/Scope'
import type { VoicePacket } from './opusPacket'

/** Packets. A player that starts with a single one runs dry before the next arrives. */
const ENOUGH = 2
/** Milliseconds; a reply of one packet must not wait for a second. */
const LONGEST_WAIT = 20

/** A jitter buffer: holds the first packets of a reply for a moment, so that the voice doesn't stutter at the start. */
export class OpusStartupBuffer {
  readonly #release: (packet: VoicePacket) => void
  #held: VoicePacket[] = []
  #isOpen = false
  readonly #wait = new Scope()

  constructor(release: (packet: VoicePacket) => void) {
    this.#release = release
  }

  get hasPending() {
    return this.#held.length > 0
  }

  push(packet: VoicePacket) {
    if (this.#isOpen) return this.#release(packet)
    this.#held.push(packet)
    if (this.#held.length >= ENOUGH) this.flush()
    else this.#wait.after(LONGEST_WAIT, () => this.flush())
  }

  /** Releases the held packets; later ones pass directly. */
  flush() {
    if (!this.#held.length) return
    const held = this.#held
    this.reset()
    this.#isOpen = true
    held.forEach(this.#release)
  }

  /** Drops the held packets; the next one starts a new buffer. */
  reset() {
    this.#wait.clear()
    this.#held = []
    this.#isOpen = false
  }
}
