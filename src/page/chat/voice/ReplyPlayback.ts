import { makeObservable, observable, runInAction } from 'mobx'
import { MarketConfig } from '../../../config/MarketConfig'
import { createLog } from '../../../core/log'
import { AudioManager } from '../../../native/media/audio'
import { isAndroid, isIOS } from '../../../native/platform'
import { otherSounds } from '../../../services/otherSounds'
import type { ChatScreenModel } from '../ChatScreenModel'
import { type ReplyFrame, subtitleOf, type TtsFrame } from '../frames'
import type { Funnel } from '../turn/Funnel'
import type { Round } from '../turn/Round'
import { OpusPacer } from './OpusPacer'
import { OpusStartupBuffer } from './OpusStartupBuffer'
import { OutfitVoiceBuffer, type VoiceHold } from './OutfitVoiceBuffer'
import { packetDurationMs, type VoicePacket } from './opusPacket'
import { SentencePlayback } from './SentencePlayback'

const log = createLog('ReplyPlayback')

const USUAL_RATE = 16000
const RATES = [USUAL_RATE, 48000]

/** What this part may ask of the home store. */
interface ReplyPlaybackHost {
  readonly model: ChatScreenModel
  readonly round: Pick<Round, 'expectReply' | 'addReplyText' | 'endReply' | 'keepReply' | 'cutOff'>
  readonly funnel: Pick<Funnel, 'replyBegan'>
}

const chainOf = ({ chainId, chain_id }: TtsFrame | ReplyFrame) => String(chainId || chain_id || '')

/** Nothing when the frame names no rate that a player knows. */
const rateOf = ({ sampleRate }: TtsFrame) => RATES.find(rate => rate === Number(sampleRate))

/**
 * The spoken reply: its sentences, its sound, and the subtitle in step with it. A packet's way: the sentence that it
 * belongs to, the start-up buffer (iOS abroad), the hold for a picture, the pacer (Android), the player.
 */
export class ReplyPlayback {
  readonly #chat: ReplyPlaybackHost
  readonly #pacer = isAndroid ? new OpusPacer(packet => this.#play(packet)) : undefined
  readonly #outfitVoice = new OutfitVoiceBuffer(packet => this.#pace(packet))
  readonly #startup =
    isIOS && MarketConfig.isGlobal ? new OpusStartupBuffer(packet => this.#hold(packet)) : undefined
  readonly #sentences = new SentencePlayback({
    display: text => this.#display(text),
    submit: packet => (this.#startup ? this.#startup.push(packet) : this.#hold(packet)),
    isPlaying: isIOS ? AudioManager.isAudioPlaying : undefined,
  })
  /** The reply that is heard; frames of others are late. */
  #chain = ''
  #rate = USUAL_RATE
  /** What the role does "(waves)" is written but not spoken in this reply. */
  #isNarrationSilent = false
  /** The session is being left: what still comes belongs to the past, until the server greets again. */
  #isDeaf = false
  /** The user has spoken over this reply: nobody wants its second half. */
  #isSpokenOver = false
  /** The role has begun to speak, and the server hasn't ended the reply: after a pause she goes on. */
  isSpeaking = false
  /** A reaction to a touch has the clip view, from its line until its end. */
  outfitReactionToken?: number
  /** The part of the answer that is typed so far, in step with the voice. */
  synchronizedSubtitle: string | null = null

  constructor(chat: ReplyPlaybackHost) {
    this.#chat = chat
    makeObservable(this, { synchronizedSubtitle: observable, isSpeaking: observable })
  }

  // From the socket

  /**
   * A packet of voice; false when it isn't meant for now. Called some twenty times a second: no log, and no change
   * that draws anything.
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

  /** The microphone is open, and would take the role's voice for the user's own words. */
  speakOver() {
    this.#isSpokenOver = true
  }

  /** False when the frame belongs to another reply or to the past, and was dropped. */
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

  /** False unless the reply that is heard has ended. */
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

  /** Words outside a sentence: no voice tells when they are due. */
  #addLooseText(frame: TtsFrame) {
    this.#addText(subtitleOf(frame))
    this.#sentences.fallBack()
  }

  /** Returns the words before these; none when the role begins to answer. */
  #addText(text: string): string {
    this.#setSpeaking(true)
    const before = this.#chat.round.addReplyText(text)
    if (!before) this.#chat.funnel.replyBegan()
    return before
  }

  #finish() {
    this.#sentences.endSentence()
    this.#outfitVoice.endRound()
  }

  /** The server greets: a new session, in which nothing is said yet. */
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

  #play(packet: VoicePacket) {
    // Her words are typed on: to them the packet counts as heard.
    if (!this.#isSpokenOver && !otherSounds.isAny) AudioManager.enqueueOpusAudio(packet.bytes, packet.rate)
    this.#sentences.submitted(packet)
  }

  #display(text: string | null) {
    runInAction(() => {
      this.synchronizedSubtitle = text
    })
  }

  // Silence

  /** Whether the role is heard, or will be in a moment. */
  isRemoteAudioPlaying = async (): Promise<boolean> => {
    const stages = [this.#outfitVoice, this.#sentences, this.#startup, this.#pacer]
    return this.isSpeaking || stages.some(stage => stage?.hasPending) || AudioManager.isAudioPlaying()
  }

  /** Stops the role's voice now, and what may still come of it. */
  interruptAudioPlayback = () => {
    this.discardBufferedAudio()
    AudioManager.stopAudio()
    this.#sentences.playerStopped()
  }

  /** Somebody else had the phone's sound, a recogniser for instance: the player begins anew. */
  playerWasTaken = () => {
    this.#dropWaiting()
    AudioManager.resetPlaybackEngine()
  }

  /** Lets the player end what it has; no more comes. */
  discardBufferedAudio = () => {
    this.dropReaction()
    this.silence()
    this.#isDeaf = true
  }

  /** A reaction that still waits for the role's voice won't come. */
  dropReaction = () => {
    this.#outfitVoice.fail('audio_interrupted')
    this.outfitReactionToken = undefined
  }

  /** Nothing more is heard of this reply, and what has come of it stands there whole. The next may come at any time. */
  silence() {
    this.#dropWaiting()
    if (this.isSpeaking) this.#chat.round.keepReply()
    this.#setSpeaking(false)
    this.#chain = ''
  }

  #setSpeaking(isSpeaking: boolean) {
    runInAction(() => {
      this.isSpeaking = isSpeaking
    })
  }

  #dropWaiting() {
    // A text that was being typed stands there whole: its voice won't go on.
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

  /** The reaction is on screen: its voice plays. */
  releaseOutfitVoice = (token: number): boolean => this.#outfitVoice.cancel(token, true)

  cancelOutfitVoice = (token: number, shouldPlay = false): boolean => {
    if (this.outfitReactionToken === token) this.outfitReactionToken = undefined
    const wasHeld = this.#outfitVoice.cancel(token, shouldPlay)
    if (wasHeld && !shouldPlay) this.#dropWaiting()
    return wasHeld
  }

  // Life

  disconnected() {
    this.#chat.round.cutOff()
    this.discardBufferedAudio()
  }

  end() {
    this.interruptAudioPlayback()
  }
}
