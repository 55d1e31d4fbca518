import { Scope } from '../../../core/Scope'
import type { VoicePacket } from './opusPacket'
import { Sentence } from './Sentence'
import { splitNarration } from './splitNarration'

/** Characters that come faster than the screen is drawn come together. */
const SHORTEST_STEP = 16
/** How often a player is asked whether it still sounds, in milliseconds. */
const ASK_EVERY = 60

type SentencePacket = VoicePacket & { readonly sentence?: Sentence }

interface SentencePlaybackHost {
  /** The subtitle as far as it is typed; null when it can't follow the voice. */
  display(text: string | null): void
  /** Sends a packet on its way to the player, which is told to `submitted` when it arrives there. */
  submit(packet: VoicePacket): void
  /** Where the player's own clock is the better one. */
  isPlaying?(): Promise<boolean>
}

/**
 * Types each sentence in step with its voice. The first character comes with the first sound. As long as voice may
 * still come, each takes `SUBTITLE_STEP_MS`; once it is complete, what remains is spread over the voice that remains.
 */
export class SentencePlayback {
  readonly #host: SentencePlaybackHost
  readonly #timers = new Scope()
  #cancelTimer?: () => void
  #queue: Sentence[] = []
  /** It gets the packets that come now. */
  #receiving?: Sentence
  /** When the player will have sounded all that it has. */
  #voiceEnd = 0
  #visible: string | null = null
  #isPumping = false

  /** The stream doesn't fit the sentences: for the rest of this reply the voice goes through without subtitle. */
  isFallback = false

  constructor(host: SentencePlaybackHost) {
    this.#host = host
  }

  get hasPending() {
    return this.#queue.length > 0
  }

  /** The packets that come now are heard. */
  get isReceivingVoice() {
    return !this.#receiving?.isSilent
  }

  /** A new reply, or none. What is on screen stays until the first sentence, and the player ends what it has. */
  reset() {
    this.#cancelTimer?.()
    this.#queue = []
    this.#receiving = undefined
    this.#visible = null
    this.isFallback = false
  }

  /** What comes next sounds at once. */
  playerStopped() {
    this.#voiceEnd = 0
  }

  /** `visible` is the reply's text so far, in case that it wasn't typed here. */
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

  /** Voice from the socket. `rate` is used where no sentence tells one. */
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

  /** The player has this packet now. */
  submitted({ sentence, duration }: SentencePacket) {
    if (!sentence || !this.#queue.includes(sentence)) return
    sentence.submitted(duration, Math.max(performance.now(), this.#voiceEnd))
    this.#voiceEnd = sentence.voiceEnd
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
   * Shows the silent narration in front of the sentence that is being spoken at once: its voice is held until a
   * picture is ready, and must not wait for typing then.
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

  /** Brings the sentence at the head as far as it can come now. */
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

  /** Voice follows voice without a gap: the next sentence's goes to the player while this one is being typed. */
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
      this.#pumpAfter(isPlaying ? ASK_EVERY : 0)
    }
    answer.then(heard, () => heard(false))
  }
}
