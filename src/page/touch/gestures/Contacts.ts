import { BuildFlags } from '../../../config/BuildFlags'
import { Scope } from '../../../core/Scope'
import type { InteractionHost, RawTouch } from './InteractionHost'
import { Measurement } from './Measurement'
import type { OutfitInteraction } from './OutfitInteraction'
import { type CalmFrame, isSamePicture, type Measured, Placement, type WindowPoint } from './picture'
import { TouchSteps } from './TouchSteps'

/** Milliseconds that a tap between two clips waits for the next calm clip. */
const LONGEST_GAP = 300

export interface Sample extends WindowPoint {
  kind: 'down' | 'move' | 'up'
  time: number
  /** Playback that was on screen; undefined between two clips. */
  cycle?: number
}

/** One finger from touch down to lift, kept until all of its samples are processed. */
export interface Contact {
  readonly touchId: number
  readonly picture: CalmFrame
  readonly startedInGap: boolean
  samples: Sample[]
  hasEnded: boolean
  /** The picture's place in the window; measured again for each playback. */
  box: Measured | null
  measuring?: number
  measured?: number
  /** How often the picture still had its size from before the last zoom, and its width then. */
  unsettled: { retries: number; width: number }
  /** The finger came down beside every region; it may still slide onto one that can be stroked. */
  canAcquireRub: boolean
}

/** Queues touches until the picture's place is measured, then processes them in order. */
export class Contacts {
  readonly #owner: OutfitInteraction
  readonly #measurement: Measurement
  readonly #steps: TouchSteps
  #queue: Contact[] = []
  /** Calm clip that was touched last. */
  #picture: CalmFrame | null = null
  /** Time-out of a tap between two clips. */
  readonly #gap = new Scope()
  #isDeferred = false

  constructor(owner: OutfitInteraction) {
    this.#owner = owner
    this.#measurement = new Measurement(owner, this)
    this.#steps = new TouchSteps(owner)
  }

  get #host(): InteractionHost {
    return this.#owner.host
  }

  /** The picture's place at the last tap, while more taps are awaited. */
  get tapBox() {
    return this.#steps.tapBox
  }

  // Touch events

  /** Returns true if the touch is handled. */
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
      unsettled: { retries: 0, width: 0 },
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

  /** Called when another clip is shown, or none that can be touched. */
  pictureChanged(isNewPlayback: boolean) {
    const { frame, canCarryGesture, isTouchable, isSceneAvailable } = this.#host
    const { finger, reactions, warp } = this.#owner
    if (frame || canCarryGesture) {
      if (!isNewPlayback) return
      if (!finger.point || finger.isFollowing || !frame || this.#isSeen(frame)) this.process()
      else this.#owner.cancel()
    } else if (finger.isFollowing && finger.point && isTouchable && isSceneAvailable) {
      finger.leaveRegion()
      this.reset()
      warp.clear()
    } else this.#owner.cancel('interrupted', reactions.pending?.isAccepted)
  }

  /** Drops all waiting touches, and earlier taps. */
  reset() {
    this.#gap.clear()
    this.#isDeferred = false
    this.#queue = []
    this.#owner.gesture.reset()
    this.#steps.tapBox = null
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
    if (BuildFlags.IS_TEST_PACKAGE) this.#host.report('contact_deferred', { reason: 'calm_frame_gap' })
    this.#gap.after(LONGEST_GAP, () => this.#owner.cancel('frame_gap_timeout'))
  }

  // Processing

  #record(kind: Sample['kind'], { pageX, pageY, timestamp: time }: RawTouch) {
    const contact = this.#queue.at(-1)
    if (!contact || contact.hasEnded) return
    contact.hasEnded = kind === 'up'
    contact.samples.push({ kind, pageX, pageY, time, cycle: this.#host.frame?.cycle })
    this.process()
  }

  /** Processes waiting samples until a measurement or the next clip has to be awaited. */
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
        // The gesture was recognised or cancelled, which resets the queue.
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
      this.#owner.finger.checkRegion(place, sample.kind === 'down' ? sample : undefined)
    const slot = this.#steps[sample.kind]({ contact, sample, place, frame, point: place.toPicture(sample) })
    if (slot) this.#owner.reactions.begin(slot, sample, contact.touchId)
  }
}
