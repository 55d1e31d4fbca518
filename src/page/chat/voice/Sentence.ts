import { SUBTITLE_STEP_MS } from '../ChatConstants'
import type { VoicePacket } from './opusPacket'

/** One sentence of a reply: how far its text is typed, and how far its voice has come. */
export class Sentence {
  readonly rate: number
  /** Typed without a voice; packets that come for it are dropped. */
  readonly isSilent: boolean
  readonly #chars: string[]
  #shown = 0
  /** When the last character was due, or the first one is; unset until the voice begins. */
  #typedAt?: number
  /** Came from the socket and wait for their turn. */
  #packets: VoicePacket[] = []
  /** Not with the player yet: how many, and how long they sound. */
  #pending = 0
  #pendingMs = 0

  hasVoice = false
  /** No more voice will come. */
  isClosed = false
  /** When the player will have sounded what it has. */
  voiceEnd = 0
  /** The player has said that it is silent. */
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

  /** The player has a packet now, which it sounds then. */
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

  /** When the next character is due; nothing as long as that depends on a voice that hasn't begun. */
  get dueAt(): number | undefined {
    if (this.#typedAt === undefined || !this.#shown) return this.#typedAt
    if (!this.hasVoice || !this.isClosed) return this.#typedAt + SUBTITLE_STEP_MS
    const voiceLeft = Math.max(this.voiceEnd + this.#pendingMs - this.#typedAt, 0)
    return this.#typedAt + Math.min(voiceLeft / (this.#chars.length - this.#shown), SUBTITLE_STEP_MS)
  }

  /** Gives the characters that are due and weren't typed yet. */
  type(now: number): string {
    if (this.isSilent) this.#typedAt ??= now
    else if (this.isClosed && !this.hasVoice) this.#typedAt ??= now + SUBTITLE_STEP_MS
    const before = this.#shown
    for (let due = this.dueAt; !this.isTyped && due !== undefined && due <= now; due = this.dueAt) {
      this.#typedAt = due
      this.#shown += 1
    }
    return this.#chars.slice(before, this.#shown).join('')
  }

  /** Gives all that wasn't typed yet. */
  typeWhole(): string {
    const rest = this.#chars.slice(this.#shown)
    this.#shown = this.#chars.length
    return rest.join('')
  }
}
