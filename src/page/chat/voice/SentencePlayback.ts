import { Scope } from '../../../core/Scope'
import type { VoicePacket } from './opusPacket'
import { Sentence } from './Sentence'
import { splitNarration } from './splitNarration'

/** Milliseconds, about one frame: characters due within it are shown together. */
const SHORTEST_STEP = 16
/** Milliseconds between two questions whether the player still sounds. */
const POLL_INTERVAL = 60

export type SentencePacket = VoicePacket & { readonly sentence?: Sentence }

interface SentencePlaybackHost {
  /** The subtitle typed so far; null when it can't follow the voice. */
  display(text: string | null): void
  /** Sends a packet on its way to the player; `submitted` must be called when it arrives there. */
  submit(packet: VoicePacket): void
  /** Set where the player's own report is more exact than the calculated end (iOS). */
  isPlaying?(): Promise<boolean>
}

/**
 * Types each sentence in step with its voice. The first character appears with the first sound. While more voice may
 * arrive, each character takes `SUBTITLE_STEP_MS`; once the voice is complete, the remaining characters are spread over
 * the remaining sound.
 */
export class SentencePlayback {
  readonly #host: SentencePlaybackHost
  readonly #timers = new Scope()
  #cancelTimer?: () => void
  #queue: Sentence[] = []
  /** The sentence to which arriving packets belong. */
  #receiving?: Sentence
  /** `performance.now()` at which the player will have finished all its packets. */
  #voiceEnd = 0
  #visible: string | null = null
  #isPumping = false

  /** The stream doesn't match the sentences: the rest of this reply plays without a typed subtitle. */
  isFallback = false

  constructor(host: SentencePlaybackHost) {
    this.#host = host
  }

  get hasPending() {
    return this.#queue.length > 0
  }

  get isSounding() {
    return performance.now() < this.#voiceEnd
  }

  /** False while a silent sentence is being received, whose packets are dropped. */
  get isReceivingVoice() {
    return !this.#receiving?.isSilent
  }

  /**
   * Forgets the current reply. The subtitle stays on screen until the next sentence, and the player finishes its
   * packets.
   */
  reset() {
    this.#cancelTimer?.()
    this.#queue = []
    this.#receiving = undefined
    this.#visible = null
    this.isFallback = false
  }

  /** The player was stopped: the next packet will be heard at once. */
  playerStopped() {
    this.#voiceEnd = 0
  }

  /** `visible` is the text of the reply before this sentence, in case it wasn't typed here. */
  startSentence(
    text: string,
    visible: string,
    rate: number,
    { isSilent = false, hasNarration = false } = {},
  ) {
    this.#close()
    if (this.#visible === null) this.#show(visible)
    const { leading, voice, trailing } =
      hasNarration && !isSilent ? splitNarration(text) : { leading: '', voice: text, trailing: '' }
    if (leading && voice) this.#add(leading, rate, true).isClosed = true
    this.#receiving = this.#add(voice || leading, rate, isSilent || !voice)
    if (trailing) this.#add(trailing, rate, true).isClosed = true
    this.#pump()
  }

  endSentence() {
    this.#close()
    this.#pump()
  }

  #close() {
    if (this.#receiving) this.#receiving.isClosed = true
    this.#receiving = undefined
  }

  #add(text: string, rate: number, isSilent: boolean): Sentence {
    const sentence = new Sentence(text, rate, isSilent)
    this.#queue.push(sentence)
    return sentence
  }

  /** Handles a packet from the socket. `rate` is used only outside a sentence. */
  packet(bytes: Uint8Array, duration: number, rate: number) {
    const sentence = this.#receiving
    if (sentence?.isSilent) return
    if (!sentence) {
      if (this.#queue.length) this.fallBack()
      return this.#host.submit({ bytes, duration, rate })
    }
    const packet: SentencePacket = { bytes, duration, rate: sentence.rate, sentence }
    sentence.receive(packet)
    this.#pump()
  }

  /** The packet has reached the player. */
  submitted({ sentence, duration }: SentencePacket) {
    const begins = Math.max(performance.now(), this.#voiceEnd)
    this.#voiceEnd = begins + duration
    if (!sentence || !this.#queue.includes(sentence)) return
    sentence.submitted(duration, begins)
    this.#pump()
  }

  fallBack() {
    if (this.isFallback) return
    const waiting = this.#queue.flatMap(sentence => sentence.takePackets())
    this.reset()
    this.isFallback = true
    this.#host.display(null)
    for (const packet of waiting) this.#host.submit(packet)
  }

  /**
   * Shows the silent narration in front of the spoken sentence at once. The voice is held for a reaction to a touch,
   * and must not wait until the narration is typed.
   */
  completeSilentPrefixForIncomingVoice() {
    const at = this.#receiving ? this.#queue.indexOf(this.#receiving) : -1
    const before = this.#queue.slice(0, Math.max(at, 0))
    if (!before.length || this.#receiving?.isSilent || before.some(it => !it.isClosed || it.hasVoice)) return
    this.#show((this.#visible ?? '') + before.map(it => it.typeWhole()).join(''))
    this.#pump()
  }

  #show(text: string) {
    this.#visible = text
    this.#host.display(text)
  }

  #pump() {
    if (this.#isPumping) return
    this.#isPumping = true
    this.#cancelTimer?.()
    try {
      while (this.#queue[0] && this.#isOver(this.#queue[0])) this.#queue.shift()
    } finally {
      this.#isPumping = false
    }
  }

  #pumpAfter(milliseconds: number) {
    this.#cancelTimer?.()
    this.#cancelTimer = this.#timers.after(milliseconds, () => this.#pump())
  }

  /** Passes voice on and types text as far as possible now. True when the sentence is finished. */
  #isOver(head: Sentence): boolean {
    this.#passOn(head)
    const isNextPassedOn = this.#passOnNext(head)
    const now = performance.now()
    const typed = head.type(now)
    if (typed) this.#show((this.#visible ?? '') + typed)
    if (!head.isTyped) {
      if (head.dueAt !== undefined) this.#pumpAfter(Math.max(head.dueAt - now, SHORTEST_STEP))
      return false
    }
    if (!head.isWithPlayer) return false
    if (head.voiceEnd > now) {
      this.#pumpAfter(head.voiceEnd - now)
      return false
    }
    if (!this.#host.isPlaying || !head.hasVoice || head.isHeard || isNextPassedOn) return true
    this.#askPlayer(head, this.#host.isPlaying())
    return false
  }

  #passOn(sentence: Sentence) {
    for (const packet of sentence.takePackets()) this.#host.submit(packet)
  }

  /**
   * Passes the next sentences' voice to the player while this one is still being typed, so that there is no gap in the
   * sound.
   */
  #passOnNext(head: Sentence): boolean {
    if (!head.isClosed || !head.hasVoice) return false
    let isPassedOn = false
    for (const next of this.#queue.slice(1)) {
      if (next.isSilent || next.rate !== head.rate || !next.hasVoice) break
      this.#passOn(next)
      isPassedOn = true
      if (!next.isClosed) break
    }
    return isPassedOn
  }

  #askPlayer(head: Sentence, answer: Promise<boolean>) {
    const heard = (isPlaying: boolean) => {
      if (this.#queue[0] !== head) return
      head.isHeard = !isPlaying
      this.#pumpAfter(isPlaying ? POLL_INTERVAL : 0)
    }
    answer.then(heard, () => heard(false))
  }
}
