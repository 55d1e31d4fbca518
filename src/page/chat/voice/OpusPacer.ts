import { Scope } from '../../../core/Scope'
import type { VoicePacket } from './opusPacket'

/** Android's player takes no more than this at once, in milliseconds of voice. */
const AHEAD = 180
/** For packets that don't tell. */
const USUAL_DURATION = 60

const durationOf = (packet: VoicePacket) => packet.duration || USUAL_DURATION

/** Flow control: keeps Android's player a little ahead of what is heard, and never more. */
export class OpusPacer {
  readonly #release: (packet: VoicePacket) => void
  #waiting: VoicePacket[] = []
  /** When the voice ends that the player has. */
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
    // Else a timer runs already, for the packet at the head.
    if (this.#waiting.length === 1) this.#pump()
  }

  #pump() {
    let packet = this.#waiting[0]
    while (packet) {
      const now = performance.now()
      const ahead = this.#playhead - now
      const tooMuch = ahead + durationOf(packet) - AHEAD
      // After a pause the first packet goes at once, however long it is.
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
