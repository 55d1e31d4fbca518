import { Scope } from '../../../core/Scope'
import type { VoicePacket } from './opusPacket'

/** Milliseconds of voice that Android's player takes at once. */
const AHEAD = 180
/** Milliseconds, for packets whose header doesn't tell. */
const USUAL_DURATION = 60

const durationOf = (packet: VoicePacket) => packet.duration || USUAL_DURATION

/** Flow control: keeps Android's player supplied, but never more than `AHEAD` in advance. */
export class OpusPacer {
  readonly #release: (packet: VoicePacket) => void
  #waiting: VoicePacket[] = []
  /** `performance.now()` at which the player will have finished its packets. */
  #playhead = 0
  readonly #timer = new Scope()

  constructor(release: (packet: VoicePacket) => void) {
    this.#release = release
  }

  get hasPending() {
    return this.#waiting.length > 0
  }

  push(packet: VoicePacket) {
    this.#waiting.push(packet)
    // Otherwise a timer for the first waiting packet is already running.
    if (this.#waiting.length === 1) this.#pump()
  }

  #pump() {
    let packet = this.#waiting[0]
    while (packet) {
      const now = performance.now()
      const ahead = this.#playhead - now
      const tooMuch = ahead + durationOf(packet) - AHEAD
      // After a pause the first packet is sent at once, however long it is.
      if (ahead > 0 && tooMuch > 0) return void this.#timer.after(tooMuch, () => this.#pump())
      this.#waiting.shift()
      this.#playhead = Math.max(now, this.#playhead) + durationOf(packet)
      this.#release(packet)
      packet = this.#waiting[0]
    }
  }

  reset() {
    this.#timer.clear()
    this.#waiting = []
    this.#playhead = 0
  }
}
