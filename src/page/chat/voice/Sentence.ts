import { SECOND } from '../../../core/time'
import { SUBTITLE_STEP_MS } from '../ChatConstants'
import type { VoicePacket } from './opusPacket'

/** Longest wait for a sentence's voice; then it is typed without one. A later voice is still heard. */
const VOICE_TIMEOUT = 10 * SECOND

/** One sentence of a reply: the progress of its text and of its voice. */
export class Sentence {
  readonly rate: number
  /** Typed without a voice; packets that arrive for it are dropped. */
  readonly isSilent: boolean
  readonly #chars: string[]
  #shown = 0
  /** `performance.now()` at which the last character was due, or the first one is. Undefined until the voice begins. */
  #typedAt?: number
  /** `performance.now()` at which everything before this sentence was over. */
  #since = Infinity
  /** Received, but not passed on yet. */
  #packets: VoicePacket[] = []
  /** Number and milliseconds of the packets that haven't reached the player. */
  #pending = 0
  #pendingMs = 0

  hasVoice = false
  /** No more packets will arrive. */
  isClosed = false
  /** `performance.now()` at which the player will have finished this sentence's packets. */
  voiceEnd = 0
  /** The player has reported that it is silent. */
  isHeard = false

  constructor(text: string, rate: number, isSilent: boolean) {
    this.#chars = [...text]
    this.rate = rate
    this.isSilent = isSilent
  }

  // Its voice

  receive(packet: VoicePacket) {
    this.#packets.push(packet)
    this.#pending += 1
    this.#pendingMs += packet.duration
    this.hasVoice = true
  }

  takePackets(): VoicePacket[] {
    return this.#packets.splice(0)
  }

  /** The player has received a packet, whose sound begins at `begins`. */
  submitted(duration: number, begins: number) {
    this.voiceEnd = begins + duration
    this.#typedAt ??= begins
    this.#pending -= 1
    this.#pendingMs -= duration
  }

  get isWithPlayer() {
    return this.isClosed && this.#pending === 0
  }

  // Its text

  get isTyped() {
    return this.#shown === this.#chars.length
  }

  /** When the next character is due; undefined while the voice is on its way to the player. */
  get dueAt(): number | undefined {
    if (this.#typedAt === undefined && !this.hasVoice) return this.#since + VOICE_TIMEOUT
    if (this.#typedAt === undefined || !this.#shown) return this.#typedAt
    if (!this.hasVoice || !this.isClosed) return this.#typedAt + SUBTITLE_STEP_MS
    const voiceLeft = Math.max(this.voiceEnd + this.#pendingMs - this.#typedAt, 0)
    return this.#typedAt + Math.min(voiceLeft / (this.#chars.length - this.#shown), SUBTITLE_STEP_MS)
  }

  /** Returns the characters that have become due since the last call. */
  type(now: number): string {
    this.#since = Math.min(this.#since, now)
    if (this.isSilent) this.#typedAt ??= now
    else if (this.isClosed && !this.hasVoice) this.#typedAt ??= now + SUBTITLE_STEP_MS
    const before = this.#shown
    for (let due = this.dueAt; !this.isTyped && due !== undefined && due <= now; due = this.dueAt) {
      this.#typedAt = due
      this.#shown += 1
    }
    return this.#chars.slice(before, this.#shown).join('')
  }

  /** Returns all remaining characters. */
  typeWhole(): string {
    const rest = this.#chars.slice(this.#shown)
    this.#shown = this.#chars.length
    return rest.join('')
  }
}
