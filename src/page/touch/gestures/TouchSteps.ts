/*
 * Carries contact samples, already placed on the picture, to the owner's gesture, attempts and
 * warp. `down` tries to grip an unlocked slot; `move` and `up` advance the gesture and hand back
 * the slot it yields, or null. A touch that lands beside every slot can still begin a stroke by
 * sliding onto one. The gesture holds its grip and taps between calls, so the steps read the old
 * values before they advance it.
 */
import { hitRegion, hitSlots } from '../hitRegions'
import { type OutfitSlot, type PicturePoint, requiredLikingLevel } from '../OutfitPack'
import type { Contact, Sample } from './Contacts'
import type { HitModes } from './OutfitAttemptTracker'
import type { OutfitInteraction } from './OutfitInteraction'
import type { CalmFrame, Measured, Placement } from './picture'

/**
 * In the unit of sample times. After a notice at 5000, a locked touch at 6100 stays silent and one
 * at 6200 is told again; silent ones don't prolong the wait.
 */
const BETWEEN_NOTICES = 1200

/** A sample of a touch, with its point on the picture. */
interface At {
  contact: Contact
  sample: Sample
  place: Placement
  frame: CalmFrame
  point: PicturePoint
}

/** Handles each sample of a touch: advances the gesture, warps the picture and reports to analytics. */
export class TouchSteps {
  readonly #owner: OutfitInteraction
  /** The picture's place at the last tap, while more taps are awaited. */
  tapBox: Measured | null = null
  /**
   * Negative infinity lets the first notice through, whatever the time of its sample.
   */
  #noticedAt = Number.NEGATIVE_INFINITY

  constructor(owner: OutfitInteraction) {
    this.#owner = owner
  }

  down = ({ contact, sample, place, frame, point }: At): undefined => {
    const { gesture, attempts, slotsAt, isUnlocked } = this.#owner
    // Read before `#grip` calls `gesture.down`, so that the attempt begins with the taps held
    // before this touch.
    const { taps } = gesture
    const candidates = slotsAt(sample, place)
    const slot = this.#grip(candidates, sample, place)
    // Landing on a locked slot counts as a hit, so it rules out a later slide, too.
    contact.canAcquireRub = !candidates.length
    const { time } = sample
    attempts.begin({ time, slot, taps, cycle: frame.cycle, hitModes: this.#hitModes(place, point) })
    if (slot) return this.#pull(slot, place, point, frame)
    const locked = candidates.filter(one => !isUnlocked(one))
    attempts.stop('attempt_end', locked.length ? 'affinity_locked' : 'outside_zone')
    this.#tellLocked(locked, time)
  }

  move = (at: At): OutfitSlot | null => {
    const { gesture, attempts, warp } = this.#owner
    if (!gesture.grip && at.contact.canAcquireRub && this.#slideOnto(at)) return null
    // Kept from before `gesture.move`: a grip that was there and is gone afterwards means that the
    // finger has left the zone.
    const { grip } = gesture
    const slot = gesture.move(at.point, at.sample.time)
    attempts.metrics(at.sample.time, grip)
    if (slot) return slot
    if (grip && !gesture.grip) attempts.stop('gesture_incomplete', 'left_zone')
    // A grip can outlast a finger that strays outside. The cloth swings back meanwhile, and
    // follows again if the finger returns before it has settled.
    if (gesture.grip && !gesture.grip.isOutside) warp.move(at.point)
    else warp.release()
    return null
  }

  up = ({ contact, sample: { time }, point }: At): OutfitSlot | null => {
    const { gesture, attempts, warp } = this.#owner
    const { grip } = gesture
    warp.release()
    // Has to precede `gesture.up`, which may change the taps that are reported here.
    attempts.tapUp(
      time,
      gesture.taps,
      grip?.matches.find(({ id }) => id === gesture.taps?.id),
    )
    const slot = gesture.up(point, time)
    attempts.metrics(time, grip)
    const { taps } = gesture
    this.tapBox = taps && contact.box
    if (slot) return slot
    const tapped = taps && this.#owner.host.pack.slots.find(({ id }) => id === taps.id)
    // Only a poke that awaits more taps keeps its attempt open, for the slot's `gapMs`; otherwise
    // the attempt ends with this lift.
    if (tapped?.gesture.kind === 'poke' && attempts.active) attempts.wait(taps!, tapped.gesture.gapMs)
    else attempts.stop('gesture_incomplete', grip && !grip.isOutside ? 'threshold_not_met' : 'left_zone')
    return null
  }

  /** Returns true if the finger has slid onto a region that can be stroked. Begins the stroke unless that is locked. */
  #slideOnto({ contact, sample, place, frame, point }: At): boolean {
    const { attempts, hotspots, isUnlocked } = this.#owner
    const rubs = this.#owner.host.pack.slots.filter(({ gesture }) => gesture.kind === 'rub')
    const found = hitSlots(rubs, point, place.aspect, place.shortSide, hotspots)
    if (!found.length) return false
    // Cleared for a locked region as well, so later moves of this contact neither search again nor
    // report the block again.
    contact.canAcquireRub = false
    const slot = this.#grip(found, sample, place)
    if (slot) {
      const hitModes = this.#hitModes(place, point)
      attempts.begin({ time: sample.time, slot, cycle: frame.cycle, hitModes, reason: 'entered_zone' })
      this.#pull(slot, place, point, frame)
    } else {
      attempts.blocked('affinity_locked')
      const locked = found.filter(one => !isUnlocked(one))
      this.#tellLocked(locked, sample.time)
    }
    return true
  }

  #grip(slots: OutfitSlot[], sample: Sample, place: Placement) {
    const { gesture, hotspots, isUnlocked } = this.#owner
    const usable = slots.filter(isUnlocked)
    return gesture.down(usable, place.toPicture(sample), sample.time, place.aspect, place.shortSide, hotspots)
  }

  /**
   * Needs the grip, so call it after `#grip`; without one the map is empty. A distance of 0 gives
   * 'direct', any other 'margin'.
   */
  #hitModes = (place: Placement, point: PicturePoint): HitModes =>
    new Map(
      this.#owner.gesture.grip?.matches.map(slot => [
        slot.id,
        this.#region(slot, place, point)?.distance ? 'margin' : 'direct',
      ]),
    )

  #region = (slot: OutfitSlot, place: Placement, point: PicturePoint) =>
    hitRegion(slot, point, place.aspect, place.shortSide, this.#owner.hotspots)

  #pull(slot: OutfitSlot, place: Placement, point: PicturePoint, frame: CalmFrame): undefined {
    this.#owner.warp.start(slot, point, this.#region(slot, place, point)?.region, frame)
  }

  #tellLocked(slots: OutfitSlot[], time: number) {
    if (!slots.length || time - this.#noticedAt < BETWEEN_NOTICES) return
    this.#noticedAt = time
    // Of several locked slots, the one that needs the lowest level is named: 3 for levels 3 and 5.
    this.#owner.host.onLocked(Math.min(...slots.map(requiredLikingLevel)))
  }
}
