import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { OutfitSlot } from '../OutfitPack'
import type { InteractionFields, ReportStage } from '../reportOutfitInteraction'
import { type OutfitGesture, RUB_PATH, type Taps } from './OutfitGesture'

/** Makes ids unique across launches of the app. */
const launch = Date.now().toString(36) + Math.random().toString(36).slice(2, 7).padEnd(5, '0')
let count = 0
export const nextOutfitAttemptId = () => `${launch}-${++count}`

/** By slot id: whether a touch is inside its region, or in the margin around it. */
export type HitModes = Map<string, 'direct' | 'margin'>

/** One attempt at a gesture, from the first contact until it is recognised or given up. */
export interface OutfitAttempt {
  readonly start: number
  hitModes?: HitModes
  /** Fields that are sent to analytics. */
  readonly fields: InteractionFields
}

interface Contact {
  time: number
  /** The touched slot, if any. */
  slot: OutfitSlot | null
  /** Earlier taps of an unfinished gesture. */
  taps?: Taps | null
  /** Playback number of the touched calm clip. */
  cycle?: number
  hitModes?: HitModes
  reason?: string
}

const inMilliseconds = (time: number) => Math.max(0, Math.round(time))

/** Measures each attempt and reports its steps. The taps of one gesture are one attempt. */
export class OutfitAttemptTracker {
  readonly #report: ReportStage
  active: OutfitAttempt | null = null
  readonly #waiting = new Scope()

  constructor(report: ReportStage) {
    this.#report = report
  }

  begin({ time, slot, taps, cycle, hitModes, reason }: Contact): OutfitAttempt {
    if (taps && slot && taps.id === slot.id) this.#followTap(taps, slot, time)
    else this.stop('gesture_incomplete', 'next_contact')
    this.#waiting.clear()
    this.active ??= {
      start: time,
      fields: { interaction_attempt_id: nextOutfitAttemptId(), tap_count: 0 },
    }
    const attempt = this.active
    if (cycle !== undefined) attempt.fields.contact_cycle = cycle
    if (hitModes) attempt.hitModes = hitModes
    if (slot) {
      const { gesture } = slot
      Object.assign(attempt.fields, {
        slot_id: slot.id,
        gesture_kind: gesture.kind,
        hit_mode: attempt.hitModes?.get(slot.id) ?? attempt.fields.hit_mode,
        required_duration_ms: gesture.kind === 'rub' ? gesture.durationMs : undefined,
        required_tap_count: gesture.kind === 'poke' ? gesture.count : undefined,
        required_gap_ms: gesture.kind === 'poke' ? gesture.gapMs : undefined,
        required_path_permille: gesture.kind === 'rub' ? Math.round(RUB_PATH * 1000) : undefined,
      })
    }
    this.emit('contact', attempt, { reason: reason ?? (slot ? 'inside_zone' : 'outside_zone') })
    return attempt
  }

  /** Ends the attempt if the tap comes too late to continue it. */
  #followTap(taps: Taps, { gesture }: OutfitSlot, time: number) {
    if (!this.active || gesture.kind !== 'poke') return
    const gap = time - taps.time
    this.active.fields.tap_gap_ms = inMilliseconds(gap)
    if (gap > gesture.gapMs) this.stop('gesture_incomplete', 'tap_timeout')
  }

  /** Reports a touch that can't begin a gesture. */
  blocked(reason: string) {
    this.stop('gesture_incomplete', 'interrupted')
    this.#report('attempt_end', { interaction_attempt_id: nextOutfitAttemptId(), reason })
  }

  metrics(time: number, grip: OutfitGesture['grip']) {
    if (!this.active) return
    const { fields, start } = this.active
    fields.duration_ms = inMilliseconds(time - start)
    if (!grip) return
    fields.active_move_ms = Math.round(grip.ms)
    fields.path_permille = Math.round(grip.path * 1000)
  }

  /** Reports the gap before this tap; a late one begins a new attempt. */
  tapUp(time: number, taps: Taps | null, slot: OutfitSlot | undefined) {
    const { active } = this
    if (!active?.fields.tap_count || !taps || slot?.gesture.kind !== 'poke' || slot.id !== taps.id) return
    this.#followTap(taps, slot, time)
    if (!this.active) this.begin({ time, slot, hitModes: active.hitModes })
  }

  /** Reports that another tap is needed, within `gap` milliseconds. */
  wait({ count }: Taps, gap: number) {
    if (!this.active) return
    this.active.fields.tap_count = count
    this.emit('waiting_for_tap', this.active)
    this.#waiting.clear()
    this.#waiting.after(gap + SECOND, () => this.stop('gesture_incomplete', 'tap_timeout'))
  }

  /** Stops tracking the attempt and returns it: the caller reports its further steps. */
  detach(): OutfitAttempt | null {
    const { active } = this
    this.#waiting.clear()
    this.active = null
    return active
  }

  stop(stage: string, reason: string) {
    this.emit(stage, this.detach(), { reason })
  }

  emit(stage: string, attempt: OutfitAttempt | null | undefined, fields: InteractionFields = {}) {
    if (attempt) this.#report(stage, { ...attempt.fields, ...fields })
  }
}
