import { makeObservable, observable, runInAction } from 'mobx'
import { MarketConfig } from '../../../config/MarketConfig'
import { createLog } from '../../../core/log'
import { AudioManager } from '../../../native/media/audio'
import { isAndroid, isIOS } from '../../../native/platform'
import { audioFocus } from '../../../services/audioFocus'
import type { ChatVM } from '../ChatVM'
import { type ReplyFrame, subtitleOf, type TtsFrame } from '../frames'
import { OpusPacer } from './OpusPacer'
import { OpusStartupBuffer } from './OpusStartupBuffer'
import { OutfitVoiceBuffer, type VoiceHold } from './OutfitVoiceBuffer'
import { packetDurationMs, type VoicePacket } from './opusPacket'
import { type SentencePacket, SentencePlayback } from './SentencePlayback'

const log = createLog('ReplyPlayback')

const USUAL_RATE = 16000
const RATES = [USUAL_RATE, 48000]

const chainOf = ({ chainId, chain_id }: TtsFrame | ReplyFrame) => String(chainId || chain_id || '')

/** Undefined if the frame has no sample rate that the player supports. */
const rateOf = ({ sampleRate }: TtsFrame) => RATES.find(rate => rate === Number(sampleRate))

/**
 * The spoken reply: its sentences, its sound, and the subtitle in step with it. A packet's way: its sentence, the
 * start-up buffer (iOS abroad), the hold for a reaction to a touch, the pacer (Android), the player.
 */
export class ReplyPlayback {
  readonly #chat
  readonly #pacer = isAndroid ? new OpusPacer(packet => this.#play(packet)) : undefined
  readonly #outfitVoice = new OutfitVoiceBuffer(packet => this.#pace(packet))
  readonly #startup =
    isIOS && MarketConfig.isGlobal ? new OpusStartupBuffer(packet => this.#hold(packet)) : undefined
  readonly #sentences = new SentencePlayback({
    display: text => this.#display(text),
    submit: packet => (this.#startup ? this.#startup.push(packet) : this.#hold(packet)),
    isPlaying: isIOS ? AudioManager.isAudioPlaying : undefined,
  })
  /** Id of the reply being played; frames of other replies are late and dropped. */
  #chain = ''
  #rate = USUAL_RATE
  /** Text in brackets, such as "(waves)", has no voice in this reply. */
  #isNarrationSilent = false
  /** The session is being left: frames are dropped until the next "hello". */
  #isDeaf = false
  /** The user has spoken over this reply: its text goes on, its voice doesn't. */
  #isSpokenOver = false
  /** The last sentence that a film or a sample has silenced. */
  #mutedSentence: SentencePacket['sentence']
  /** True from the first words until the server ends the reply, pauses between sentences included. */
  isSpeaking = false
  /** Token of the reaction to a touch that is using the clip view. */
  outfitReactionToken?: number
  /** The part of the reply that is typed so far; null if it isn't typed in step with the voice. */
  synchronizedSubtitle: string | null = null

  constructor(chat: Pick<ChatVM, 'funnel' | 'replyGoesOn' | 'round'>) {
    this.#chat = chat
    makeObservable(this, { synchronizedSubtitle: observable, isSpeaking: observable })
  }

  // From the socket

  /**
   * Handles a voice packet; false if it was dropped. Called about twenty times a second: must neither log nor change
   * observable state.
   */
  playIncomingAudioBinary(bytes: Uint8Array): boolean {
    if (this.#isDeaf || !bytes.length) return false
    if (this.#outfitVoice.isHolding && this.#sentences.isReceivingVoice) {
      this.#outfitVoice.trace('voice_packet_received')
      this.#sentences.completeSilentPrefixForIncomingVoice()
    }
    this.#sentences.packet(bytes, packetDurationMs(bytes), this.#rate)
    return true
  }

  /** The microphone is open: the reply is muted, so that its voice isn't recorded as the user's. */
  speakOver() {
    this.#isSpokenOver = true
  }

  /** False if the frame belongs to another reply or an earlier session, and was dropped. */
  handleTts(frame: TtsFrame): boolean {
    if (this.#isDeaf) return false
    const chain = chainOf(frame)
    if (frame.state === 'start') this.#begin(frame, chain)
    else if (chain && this.#chain && chain !== this.#chain) return false
    this.#chain = chain || this.#chain
    if (frame.state === 'sentence_end') this.#sentences.endSentence()
    if (frame.state === 'stop') this.#finish()
    if (frame.state === 'sentence_start') this.#startSentence(frame)
    else if (subtitleOf(frame)) this.#addLooseText(frame)
    return true
  }

  /** True if the frame ended the current reply. */
  handleReply(frame: ReplyFrame): boolean {
    const chain = chainOf(frame)
    const isHeard = !this.#isDeaf && (!chain || !this.#chain || chain === this.#chain)
    if (frame.state !== 'end' || !isHeard) return false
    this.#finish()
    this.#setSpeaking(false)
    this.#chat.round.endReply()
    return true
  }

  #begin(frame: TtsFrame, chain: string) {
    this.#outfitVoice.trace('voice_tts_started')
    this.silence()
    this.#isSpokenOver = false
    this.#chain = chain
    this.#rate = rateOf(frame) ?? this.#rate
    this.#isNarrationSilent = false
    this.#chat.round.expectReply()
  }

  #startSentence(frame: TtsFrame) {
    const rate = rateOf(frame)
    if (frame.sampleRate !== undefined && !rate) log.warn('unknown sample rate', { rate: frame.sampleRate })
    this.#rate = rate ?? USUAL_RATE
    if (typeof frame.bracketAudio === 'boolean') this.#isNarrationSilent = !frame.bracketAudio
    const text = subtitleOf(frame)
    if (!text) return this.#sentences.fallBack()
    const before = this.#addText(text)
    if (this.#sentences.isFallback) return
    this.#sentences.startSentence(text, before, this.#rate, {
      isSilent: frame.audioTextType === 'action' && this.#isNarrationSilent,
      hasNarration: this.#isNarrationSilent,
    })
  }

  /** Text outside a sentence can't be typed in step with the voice. */
  #addLooseText(frame: TtsFrame) {
    this.#addText(subtitleOf(frame))
    this.#sentences.fallBack()
  }

  /** Returns the text before these words; empty when a new reply begins. */
  #addText(text: string): string {
    this.#setSpeaking(true)
    const before = this.#chat.round.addReplyText(text)
    this.#chat.replyGoesOn()
    if (!before) this.#chat.funnel.replyBegan()
    return before
  }

  #finish() {
    this.#sentences.endSentence()
    this.#outfitVoice.endRound()
  }

  /** The server's "hello": a new session without a reply so far. */
  greeted() {
    this.silence()
    this.#isDeaf = false
    this.#isSpokenOver = false
    this.#rate = USUAL_RATE
  }

  // To the player

  #hold(packet: VoicePacket) {
    this.#outfitVoice.trace('voice_packet_buffered')
    if (!this.#outfitVoice.push(packet)) this.#pace(packet)
  }

  #pace(packet: VoicePacket) {
    if (this.#pacer) this.#pacer.push(packet)
    else this.#play(packet)
  }

  #play(packet: SentencePacket) {
    const { sentence, bytes, rate } = packet
    if (audioFocus.isTaken) this.#mutedSentence = sentence
    // The rest of a muted sentence would begin in the middle of a word.
    const isMuted = audioFocus.isTaken || (sentence !== undefined && sentence === this.#mutedSentence)
    // A muted packet still counts as played, so that the subtitle goes on.
    if (!this.#isSpokenOver && !isMuted) AudioManager.enqueueOpusAudio(bytes, rate)
    this.#sentences.submitted(packet)
  }

  #display(text: string | null) {
    runInAction(() => (this.synchronizedSubtitle = text))
  }

  // Silence

  /** Whether the player still has voice. Muted voice takes its time, too. */
  get isSounding() {
    return this.#sentences.isSounding
  }

  /** Whether the role is speaking, or voice is still waiting to be played. */
  isRemoteAudioPlaying = async (): Promise<boolean> => {
    const stages = [this.#outfitVoice, this.#sentences, this.#startup, this.#pacer]
    return this.isSpeaking || stages.some(stage => stage?.hasPending) || AudioManager.isAudioPlaying()
  }

  /** Stops the voice at once, and drops the rest of the session's replies. */
  interruptAudioPlayback = () => {
    this.discardBufferedAudio()
    AudioManager.stopAudio()
    this.#sentences.playerStopped()
  }

  /** Another user of the audio session, such as the speech recogniser, has stopped the player: restarts it. */
  playerWasTaken = () => {
    this.#dropWaiting()
    AudioManager.resetPlaybackEngine()
    this.#sentences.playerStopped()
  }

  /** Drops what the player doesn't have yet, and all frames until the next "hello". */
  discardBufferedAudio = () => {
    this.dropReaction(false)
    this.silence()
    this.#isDeaf = true
  }

  /** Cancels a reaction that still waits for the role's voice. Voice that has come is played without the reaction. */
  dropReaction = (shouldPlay = true) => {
    this.#outfitVoice.fail('audio_interrupted', shouldPlay)
    this.outfitReactionToken = undefined
  }

  /** Drops the rest of the current reply, and shows all of its text so far. A new reply may follow at any time. */
  silence() {
    this.#dropWaiting()
    if (this.isSpeaking) this.#chat.round.keepReply()
    this.#setSpeaking(false)
    this.#chain = ''
  }

  #setSpeaking(isSpeaking: boolean) {
    runInAction(() => (this.isSpeaking = isSpeaking))
  }

  #dropWaiting() {
    // The voice won't go on, so the text isn't typed further: shows it whole.
    if (this.#sentences.hasPending) this.#chat.round.keepReply()
    this.#sentences.reset()
    this.#startup?.reset()
    this.#pacer?.reset()
  }

  // The hold of a reaction to a touch

  armOutfitVoice = (hold: VoiceHold) => {
    this.outfitReactionToken = hold.token
    this.#outfitVoice.arm(hold)
  }

  /** Plays the held voice: the reaction is on screen. */
  releaseOutfitVoice = (token: number): boolean => this.#outfitVoice.cancel(token, true)

  cancelOutfitVoice = (token: number, shouldPlay = false): boolean => {
    if (this.outfitReactionToken === token) this.outfitReactionToken = undefined
    const wasHeld = this.#outfitVoice.cancel(token, shouldPlay)
    if (wasHeld && !shouldPlay) this.#dropWaiting()
    return wasHeld
  }

  // Life cycle

  disconnected() {
    this.#chat.round.cutOff(this.isSpeaking)
    this.discardBufferedAudio()
  }

  end() {
    this.interruptAudioPlayback()
  }
}
