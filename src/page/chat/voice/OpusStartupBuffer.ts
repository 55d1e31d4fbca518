import { Scope } from '../../../core/Scope'
import type { VoicePacket } from './opusPacket'

/** A player that starts on a single packet runs dry before the next one; two carry it over. */
const ENOUGH = 2
/** In milliseconds: a voice of one packet must not wait for a second. */
const LONGEST_WAIT = 20

/** A jitter buffer: holds the first packets of a reply for a moment, so that the voice doesn't stutter as it begins. */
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

  /** Lets everything go, and what follows too. */
  flush() {
    if (!this.#held.length) return
    const held = this.#held
    this.reset()
    this.#isOpen = true
    held.forEach(this.#release)
  }

  /** Drops what is held; the next packet is a first one again. */
  reset() {
    this.#wait.clear()
    this.#held = []
    this.#isOpen = false
  }
}
