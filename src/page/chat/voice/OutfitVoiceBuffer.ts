import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { VoicePacket } from './opusPacket'

const log = createLog('OutfitVoiceBuffer')

/** Longest wait from the touch to the reply's first packet. */
const VOICE_TIMEOUT = 20 * SECOND
/** Longest wait for the reaction's clip; then the voice plays without it. */
const PRESENTATION_TIMEOUT = 30 * SECOND
/** Milliseconds of voice with which a reaction can begin. */
const ENOUGH_VOICE = 180
/** Milliseconds after which a shorter reply begins anyway. */
const ENOUGH_WAITING = 400
/** Bytes. */
const MOST_HELD = 2 * 1024 * 1024

/** Holds the role's voice back until the clip that belongs to it is on screen. */
export class OutfitVoiceBuffer {
  readonly #submit: (packet: VoicePacket) => void
  #hold?: ActiveHold

  constructor(submit: (packet: VoicePacket) => void) {
    this.#submit = submit
  }

  get isHolding() {
    return this.#hold !== undefined
  }

  get hasPending() {
    return Boolean(this.#hold?.packets.length)
  }

  arm(request: VoiceHold) {
    this.fail('superseded')
    const deadlines = new Scope()
    const hold: ActiveHold = {
      request,
      stages: new Set(),
      packets: [],
      bytes: 0,
      duration: 0,
      isReady: false,
      deadlines,
    }
    this.#hold = hold
    deadlines.after(VOICE_TIMEOUT, () =>
      hold.packets.length ? this.#ready(hold) : this.fail('voice_timeout'),
    )
  }

  /** Returns true if the packet is held. */
  push(packet: VoicePacket): boolean {
    const hold = this.#hold
    if (!hold) return false
    hold.packets.push(packet)
    hold.bytes += packet.bytes.length
    hold.duration += packet.duration
    if (hold.bytes > MOST_HELD) this.fail('buffer_limit', true)
    else if (hold.duration >= ENOUGH_VOICE) this.#ready(hold)
    else if (hold.packets.length === 1) hold.deadlines.after(ENOUGH_WAITING, () => this.#ready(hold))
    return true
  }

  /** The reply is over: the reaction begins with the voice held so far, or without one. */
  endRound() {
    // Without a stage, this was the end of an earlier reply.
    if (this.#hold?.stages.size) this.#ready(this.#hold)
  }

  #ready(hold: ActiveHold) {
    if (hold.isReady) return
    hold.isReady = true
    hold.deadlines.clear()
    hold.deadlines.after(PRESENTATION_TIMEOUT, () => this.fail('presentation_timeout', true))
    try {
      hold.request.onReady(hold.request.token)
    } catch (error) {
      log.fault('the reaction could not begin', { error })
      this.fail('ready_callback_failed', true)
    }
  }

  /** Ends the hold of this reaction, and plays or drops its voice. False if another reaction holds. */
  cancel(token: number, shouldPlay = false): boolean {
    if (this.#hold?.request.token !== token) return false
    const packets = this.#take()
    if (shouldPlay) packets.forEach(this.#submit)
    return true
  }

  fail(reason: HoldFailure, shouldPlay = false) {
    if (!this.#hold) return
    const { token, onUnavailable } = this.#hold.request
    const packets = this.#take()
    this.#tell(() => onUnavailable(token, reason))
    if (shouldPlay) packets.forEach(this.#submit)
  }

  trace(stage: HoldStage) {
    if (!this.#hold || this.#hold.stages.has(stage)) return
    this.#hold.stages.add(stage)
    const { token, onTrace } = this.#hold.request
    this.#tell(() => onTrace?.(token, stage))
  }

  #take() {
    const packets = this.#hold?.packets ?? []
    this.#hold?.deadlines.end()
    this.#hold = undefined
    return packets
  }

  /** An error in a listener must not stop the voice. */
  #tell(call: () => void) {
    try {
      call()
    } catch (error) {
      log.fault('a listener failed', { error })
    }
  }
}

type HoldFailure =
  | 'superseded'
  | 'voice_timeout'
  | 'buffer_limit'
  | 'presentation_timeout'
  | 'ready_callback_failed'
  | 'audio_interrupted'

type HoldStage = 'voice_tts_started' | 'voice_packet_received' | 'voice_packet_buffered'

/** A reaction to a touch that begins together with the role's voice. `token` identifies the reaction. */
export interface VoiceHold {
  token: number
  /** Enough voice is held: show the reaction, then release the voice. */
  onReady(token: number): void
  /** The voice is no longer held. */
  onUnavailable(token: number, reason: HoldFailure): void
  onTrace?(token: number, stage: HoldStage): void
}

interface ActiveHold {
  readonly request: VoiceHold
  readonly stages: Set<HoldStage>
  readonly packets: VoicePacket[]
  /** Total size and duration of `packets`. */
  bytes: number
  duration: number
  isReady: boolean
  readonly deadlines: Scope
}
