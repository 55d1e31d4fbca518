import { Scope } from '../../../../core/Scope'
import { hitRegion, hitSlots } from '../hitRegions'
import { type OutfitSlot, type PicturePoint, requiredLikingLevel } from '../OutfitPack'
import type { InteractionHost, RawTouch } from './InteractionHost'
import { Measurement } from './Measurement'
import type { HitModes } from './OutfitAttemptTracker'
import type { OutfitInteraction } from './OutfitInteraction'
import { type CalmFrame, isSamePicture, type Measured, Placement, type WindowPoint } from './picture'

/** The second tap of a double tap waits so long for the next calm clip. */
const LONGEST_GAP = 300
const BETWEEN_NOTICES = 1200

export interface Sample extends WindowPoint {
  kind: 'down' | 'move' | 'up'
  time: number
  /** The playback that was on screen; none between two clips. */
  cycle?: number
}

/** One finger from its coming to its leaving, until all of it is understood. */
export interface Contact {
  readonly touchId: number
  readonly picture: CalmFrame
  readonly startedInGap: boolean
  samples: Sample[]
  hasEnded: boolean
  /** Where the picture is, once that is measured: anew for each playback. */
  box: Measured | null
  measuring?: number
  measured?: number
  /** It came down beside everything: it may still slide onto something that can be stroked. */
  canAcquireRub: boolean
}

export type ContactsHost = Pick<
  OutfitInteraction,
  | 'host'
  | 'finger'
  | 'gesture'
  | 'attempts'
  | 'haptics'
  | 'warp'
  | 'reactions'
  | 'hotspots'
  | 'hasEnded'
  | 'isEnabled'
  | 'isCalmInputAvailable'
  | 'isReactionPlaying'
  | 'isInGap'
  | 'inputBlock'
  | 'isUnlocked'
  | 'slotsAt'
  | 'cancel'
  | 'cancelTouch'
>

/** Touches wait here until it is known where the picture lies, and are then understood in the order in which they came. */
export class Contacts {
  readonly #owner: ContactsHost
  readonly #measurement: Measurement
  #queue: Contact[] = []
  /** The clip that was touched last. */
  #picture: CalmFrame | null = null
  /** Where the picture was at the last tap, while more are awaited. */
  tapBox: Measured | null = null
  /** For a contact between two clips. */
  readonly #gap = new Scope()
  #isDeferred = false
  #noticedAt = Number.NEGATIVE_INFINITY

  constructor(owner: ContactsHost) {
    this.#owner = owner
    this.#measurement = new Measurement(owner, this)
  }

  get #host(): InteractionHost {
    return this.#owner.host
  }

  // From the screen

  /** True when the touch is taken. */
  down(touch: RawTouch): boolean {
    const { finger, haptics, attempts, reactions, isReactionPlaying, isCalmInputAvailable } = this.#owner
    const isAlone = touch.fingers === 1
    if (isAlone && isReactionPlaying) {
      finger.land(touch, true)
      haptics.land(touch)
      return true
    }
    const continuesTaps = isAlone && this.#continuesTaps()
    if (!isAlone || !(isCalmInputAvailable || continuesTaps)) {
      attempts.blocked(isAlone ? this.#owner.inputBlock : 'multiple_fingers')
      if (this.#host.isSceneAvailable) this.#owner.cancelTouch()
      else this.#owner.cancel()
      return false
    }
    const picture = continuesTaps ? this.#picture! : this.#host.frame!
    if (this.#picture && !isSamePicture(this.#picture, picture)) this.#owner.cancel()
    this.#picture = picture
    finger.land(touch, false)
    haptics.land(touch)
    if (continuesTaps) this.#defer(picture)
    else if (!this.#owner.isEnabled || !this.#host.picture) {
      haptics.feelPicture()
      attempts.blocked(
        reactions.isReady
          ? reactions.pending
            ? 'reaction_pending'
            : 'surface_unavailable'
          : 'media_not_ready',
      )
      return true
    }
    this.#queue.push({
      touchId: finger.touchId,
      picture,
      startedInGap: continuesTaps,
      samples: [],
      hasEnded: false,
      box: null,
      canAcquireRub: false,
    })
    this.#record('down', touch)
    return true
  }

  move(touch: RawTouch) {
    const { finger, haptics, reactions, isInGap, isCalmInputAvailable } = this.#owner
    haptics.move(touch)
    if (touch.fingers > 1) return this.#owner.cancelTouch()
    const { isTouchable, isSceneAvailable, frame } = this.#host
    const isFollowing = finger.isFollowing && finger.point !== null && isTouchable && isSceneAvailable
    if (!isInGap && !isFollowing && !isCalmInputAvailable)
      return this.#owner.cancel(this.#owner.inputBlock, reactions.pending?.isAccepted)
    if (!isInGap && !isFollowing && finger.point && !this.#isSeen(frame)) return this.#owner.cancel()
    finger.moveTo(touch)
    if (isFollowing) return
    if (isInGap ? this.#isDeferred : this.#owner.isEnabled) this.#record('move', touch)
  }

  up(touch: RawTouch) {
    const { finger, haptics, reactions, attempts, warp, isInGap, isEnabled } = this.#owner
    haptics.lift()
    finger.lift(touch)
    if (reactions.pending || !this.#queue.length) return
    if (isEnabled || (this.#isDeferred && isInGap && !this.#host.messageBlock))
      return this.#record('up', touch)
    if (!isInGap) return this.#owner.cancel()
    attempts.stop('gesture_incomplete', 'frame_changed')
    this.reset()
    warp.release()
  }

  /** The screen shows another clip, or none that can be touched. */
  pictureChanged(isNewPlayback: boolean) {
    const { frame, canCarryGesture, isTouchable, isSceneAvailable } = this.#host
    const { finger, reactions, warp } = this.#owner
    if (frame || canCarryGesture) {
      if (!isNewPlayback) return
      if (!finger.point || finger.isFollowing || !frame || this.#isSeen(frame)) this.process()
      else this.#owner.cancel()
    } else if (finger.isFollowing && finger.point && isTouchable && isSceneAvailable) {
      finger.lose()
      this.reset()
      warp.clear()
    } else this.#owner.cancel('interrupted', reactions.pending?.isAccepted)
  }

  /** What was begun counts no more, earlier taps neither. */
  reset() {
    this.#gap.clear()
    this.#isDeferred = false
    this.#queue = []
    this.#owner.gesture.reset()
    this.tapBox = null
  }

  isWaiting = (contact: Contact) => this.#queue.includes(contact)

  #isSeen = (frame: CalmFrame | null) =>
    frame !== null && this.#picture !== null && isSamePicture(frame, this.#picture)

  // Between two clips

  #continuesTaps() {
    const { isInGap, reactions, gesture } = this.#owner
    return (
      isInGap &&
      reactions.isReady &&
      !reactions.pending &&
      !this.#host.messageBlock &&
      gesture.taps !== null &&
      this.#picture !== null &&
      this.tapBox !== null
    )
  }

  #defer(picture: CalmFrame) {
    this.#owner.haptics.feelContact(new Placement(this.tapBox!, picture))
    this.#isDeferred = true
    this.#gap.after(LONGEST_GAP, () => this.#owner.cancel('frame_gap_timeout'))
  }

  // Understanding

  #record(kind: Sample['kind'], { pageX, pageY, timestamp: time }: RawTouch) {
    const contact = this.#queue.at(-1)
    if (!contact || contact.hasEnded) return
    contact.hasEnded = kind === 'up'
    contact.samples.push({ kind, pageX, pageY, time, cycle: this.#host.frame?.cycle })
    this.process()
  }

  /** Goes through what has come, as far as it can be understood yet. */
  process = () => {
    for (let contact = this.#queue[0]; contact; contact = this.#queue[0]) {
      const { frame, canCarryGesture } = this.#host
      if (!frame && canCarryGesture) return
      if (!frame || !this.#owner.isEnabled || !isSamePicture(contact.picture, frame))
        return this.#owner.cancel('frame_changed')
      this.#gap.clear()
      this.#isDeferred = false
      if (contact.measured !== frame.cycle) return this.#measurement.begin(contact, frame)
      for (const sample of contact.samples.splice(0)) {
        const isLate = sample.cycle !== frame.cycle && !(contact.startedInGap && sample.cycle === undefined)
        if (isLate && sample.kind !== 'move') return this.#owner.cancel('cycle_changed')
        if (!isLate) this.#understand(contact, sample, frame)
        // It was recognised, or given up.
        if (this.#queue[0] !== contact) return
      }
      if (!contact.hasEnded) return
      this.#queue.shift()
    }
  }

  #understand(contact: Contact, sample: Sample, frame: CalmFrame) {
    const place = new Placement(contact.box!, frame)
    const isOfFinger = contact.touchId === this.#owner.finger.touchId
    if (isOfFinger && sample.kind !== 'up')
      this.#owner.finger.look(place, sample.kind === 'down' ? sample : undefined)
    const at = { contact, sample, place, frame, point: place.at(sample) }
    const slot = { down: this.#down, move: this.#move, up: this.#up }[sample.kind](at)
    if (slot) this.#owner.reactions.begin(slot, sample, contact.touchId)
  }

  #down = ({ contact, sample, place, frame, point }: At): undefined => {
    const { gesture, attempts, slotsAt, isUnlocked } = this.#owner
    const { taps } = gesture
    const candidates = slotsAt(sample, place)
    const slot = this.#grip(candidates, sample, place)
    contact.canAcquireRub = !candidates.length
    const { time } = sample
    attempts.begin({ time, slot, taps, cycle: frame.cycle, hitModes: this.#hitModes(place, point) })
    if (slot) return this.#pull(slot, place, point, frame)
    const locked = candidates.filter(one => !isUnlocked(one))
    attempts.stop('attempt_end', locked.length ? 'affinity_locked' : 'outside_zone')
    this.#tellLocked(locked, time)
  }

  #move = (at: At): OutfitSlot | null => {
    const { gesture, attempts, warp } = this.#owner
    if (!gesture.grip && at.contact.canAcquireRub && this.#slideOnto(at)) return null
    const { grip } = gesture
    const slot = gesture.move(at.point, at.sample.time)
    attempts.metrics(at.sample.time, grip)
    if (slot) return slot
    if (grip && !gesture.grip) attempts.stop('gesture_incomplete', 'left_zone')
    if (gesture.grip && !gesture.grip.isOutside) warp.move(at.point)
    else warp.release()
    return null
  }

  #up = ({ contact, sample: { time }, point }: At): OutfitSlot | null => {
    const { gesture, attempts, warp } = this.#owner
    const { grip } = gesture
    warp.release()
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
    const tapped = taps && this.#host.pack.slots.find(({ id }) => id === taps.id)
    if (tapped?.gesture.kind === 'poke' && attempts.active) attempts.wait(taps!, tapped.gesture.gapMs)
    else attempts.stop('gesture_incomplete', grip && !grip.isOutside ? 'threshold_not_met' : 'left_zone')
    return null
  }

  /** True when the finger comes upon something that can be stroked. */
  #slideOnto({ contact, sample, place, frame, point }: At): boolean {
    const { attempts, hotspots, isUnlocked } = this.#owner
    const rubs = this.#host.pack.slots.filter(({ gesture }) => gesture.kind === 'rub')
    const found = hitSlots(rubs, point, place.aspect, place.shortSide, hotspots)
    if (!found.length) return false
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
    return gesture.down(usable, place.at(sample), sample.time, place.aspect, place.shortSide, hotspots)
  }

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
    this.#host.onLocked(Math.min(...slots.map(requiredLikingLevel)))
  }
}

interface At {
  contact: Contact
  sample: Sample
  place: Placement
  frame: CalmFrame
  point: PicturePoint
}
