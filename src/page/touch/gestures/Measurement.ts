/*
 * Finds where the picture lies in the window before a contact is processed, and adapts or ends the
 * gesture under way if it has moved. The result of a measurement either ends the gesture, is taken
 * again on the next animation frame while a zoom is pending, or is stored on the contact, which
 * then goes back to `Contacts`. Measuring is asynchronous, so the contact and the clip's cycle are
 * compared again after each wait.
 */
import { hits } from '../hitRegions'
import { measureInWindow } from '../measureInWindow'
import type { InteractionFields } from '../reportOutfitInteraction'
import type { Contact, Contacts } from './Contacts'
import type { OutfitInteraction } from './OutfitInteraction'
import {
  aspectOf,
  type CalmFrame,
  hasSameAspect,
  isNear,
  isSameRect,
  type Measured,
  Placement,
  projectedShift,
  type Rect,
  tenths,
} from './picture'

/** Animation frames to wait until the picture has taken over a new zoom. */
const MOST_RETRIES = 3

/**
 * The caller must have checked that `host.picture` isn't null. Box and projection are requested
 * together, so that they describe nearly the same moment.
 */
export const measurePicture = async ({ host }: OutfitInteraction) => {
  const [box, projection] = await Promise.all([measureInWindow(host.picture!), host.measureProjection()])
  return { ...box, projection }
}

/**
 * A NaN size fails `> 0`, too. Negative positions are valid: the picture may begin outside the
 * window.
 */
export const isPlace = ({ x, y, width, height }: Rect) =>
  Number.isFinite(x) && Number.isFinite(y) && width > 0 && height > 0

/** Whether the picture's measured size matches the screen's zoom; true if the zoom is unknown. */
export const isSettled = ({ width, height, projection }: Measured) =>
  !projection || !(projection.expected > 0) || measures({ width, height }, projection.expected)

/**
 * Both sides are compared with the same length, so only a square picture can match. An unknown
 * length never matches.
 */
const measures = ({ width, height }: Pick<Rect, 'width' | 'height'>, side?: number) =>
  side !== undefined && isNear(width, side) && isNear(height, side)

/** Measures the picture's place before a touch is processed: tilting the phone or zooming may have moved it. */
export class Measurement {
  readonly #owner: OutfitInteraction
  readonly #contacts: Contacts

  constructor(owner: OutfitInteraction, contacts: Contacts) {
    this.#owner = owner
    this.#contacts = contacts
  }

  begin(contact: Contact, frame: CalmFrame) {
    // One measurement per clip is enough for a contact. Retries call `#measure` directly, because
    // this check would stop them.
    if (contact.measuring === frame.cycle) return
    contact.measuring = frame.cycle
    void this.#measure(contact, frame)
  }

  async #measure(contact: Contact, frame: CalmFrame) {
    if (!this.#owner.host.picture) return this.#owner.cancel('invalid_bounds')
    const box = await measurePicture(this.#owner)
    // While the box was measured, the contact may have ended, or `begin` may have started on a
    // newer clip. That later measurement then carries on instead.
    if (!this.#contacts.isWaiting(contact) || contact.measuring !== frame.cycle) return
    // A box taken for a clip that is no longer on screen isn't applied; the contact is processed
    // again instead.
    if (this.#owner.host.frame?.cycle === frame.cycle) this.#apply(contact, frame, box)
    else this.#contacts.process()
  }

  #apply(contact: Contact, frame: CalmFrame, box: Measured) {
    const { attempts, finger, haptics } = this.#owner
    if (!isPlace(box)) return this.#owner.cancel('invalid_bounds')
    const fields = this.#fieldsOf(contact, frame, box)
    if (this.#waitsForZoom(contact, box)) {
      // Reported for the first retry only. The width is kept to be sent as `first_width_pt` once
      // the size has settled.
      if (!contact.unsettled.retries) {
        contact.unsettled.width = box.width
        attempts.emit('projection_unsettled', attempts.active, fields)
      }
      contact.unsettled.retries += 1
      // The finger may lift or the clip change before the next frame, so both are checked again.
      requestAnimationFrame(() => {
        const isSame = this.#owner.host.frame?.cycle === frame.cycle
        if (isSame && this.#contacts.isWaiting(contact)) void this.#measure(contact, frame)
      })
      return
    }
    const { retries, width } = contact.unsettled
    // Cleared whether or not the size has settled, so that a later measurement has all its retries
    // again.
    contact.unsettled = { retries: 0, width: 0 }
    if (!isSettled(box)) {
      const reason = 'projection_size_mismatch'
      // Without an active attempt `#giveUp` would report nothing, so the touch is reported as
      // blocked here.
      if (!attempts.active) attempts.blocked(reason)
      return this.#giveUp(reason, fields)
    }
    if (retries)
      attempts.emit('projection_settled', attempts.active, {
        ...fields,
        first_width_pt: tenths(width),
        retry_count: retries,
      })
    const hasMoved = contact.box !== null && !isSameRect(contact.box, box)
    if (hasMoved && !this.#followPicture(contact, frame, box)) return
    // Only the contact's first box is compared with that of earlier taps; later ones are compared
    // with the contact's own box.
    if (!contact.box) this.#checkTaps(box)
    if (!contact.box || hasMoved) contact.box = box
    contact.measured = frame.cycle
    // A newer touch may have landed meanwhile; an older contact must not cause its haptics.
    if (contact.touchId === finger.touchId) haptics.feelContact(new Placement(box, frame))
    this.#contacts.process()
  }

  /**
   * On the first measurement there is no earlier box, so prior and measured width are equal. A
   * scale of 1.25 is sent as 1250.
   */
  #fieldsOf = (
    contact: Contact,
    { cycle }: CalmFrame,
    { width, projection }: Measured,
  ): InteractionFields => ({
    camera_scale_milli: projection && Math.round(projection.scale * 1000),
    prior_width_pt: tenths(contact.box?.width ?? width),
    measured_width_pt: tenths(width),
    parent_width_pt: projection?.parent && tenths(projection.parent),
    expected_width_pt: projection && tenths(projection.expected),
    cycle,
  })

  /** Whether the picture still has its size from before a zoom. */
  #waitsForZoom({ box: before, unsettled }: Contact, box: Measured) {
    // Waiting makes sense only if the box still agrees with both layout and parent, and the camera
    // hasn't changed since the contact's last box. With three retries, a fourth measurement of the
    // old size is a mismatch.
    const { projection } = box
    return (
      !isSettled(box) &&
      measures(box, projection?.layout) &&
      measures(box, projection?.parent) &&
      (!before || before.projection?.camera === projection?.camera) &&
      unsettled.retries < MOST_RETRIES
    )
  }

  /** Lets the gesture continue if only the phone's tilt moved the picture; otherwise ends it and returns false. */
  #followPicture(contact: Contact, frame: CalmFrame, box: Measured): boolean {
    const { gesture, finger, isCalmInputAvailable } = this.#owner
    const { isTilt, fields } = projectedShift(contact.box!, box)
    const told = {
      ...fields,
      same_aspect: hasSameAspect(contact.picture, frame),
      same_continuity: contact.picture.continuity === frame.continuity,
    }
    // Without a grip there are no points to move, and a stroke can still begin at the new place.
    if (isTilt && !gesture.grip && contact.canAcquireRub) return true
    if (isTilt && gesture.grip) return this.#shiftGesture(contact.box!, box, frame, told)
    this.#giveUp('geometry_changed', told)
    // Giving up leaves the finger's light on, which suits only the current finger while calm input
    // is available. Otherwise the whole interaction is cancelled.
    if (contact.touchId !== finger.touchId || !isCalmInputAvailable) this.#owner.cancel()
    return false
  }

  #shiftGesture(before: Measured, box: Measured, frame: CalmFrame, fields: InteractionFields): boolean {
    const { gesture, attempts, warp } = this.#owner
    const grip = gesture.grip!
    const place = new Placement(box, frame)
    // The picture has moved: the same point of the window is another point of the picture now.
    const [x, y] = place.toPicture({ pageX: before.x, pageY: before.y })
    const [x0, y0] = place.toPicture({ pageX: box.x, pageY: box.y })
    // If the picture slides right under a resting finger, the finger's point in the picture moves
    // left by the same amount.
    const shifted = ([px, py]: [number, number]): [number, number] => [px + x - x0, py + y - y0]
    const last = shifted(grip.last)
    // Only taps must still be on their region. A stroke may leave it for a while, and a lift may
    // end outside it.
    const matches = grip.matches.filter(
      slot =>
        slot.gesture.kind !== 'poke' || hits(slot, last, aspectOf(frame), place.shortSide, grip.hotspots),
    )
    if (!matches.length) {
      this.#giveUp('left_zone', fields)
      return false
    }
    // `origin` and `last` move together; otherwise the next step would count the tilt as movement
    // of the finger. Path and time so far are kept.
    Object.assign(grip, { last, origin: shifted(grip.origin), matches, shortSidePt: place.shortSide })
    warp.shift(x0 - x, y0 - y)
    attempts.emit('gesture_reprojected', attempts.active, fields)
    return true
  }

  /** Drops earlier taps if the picture has moved since. */
  #checkTaps(box: Measured) {
    const { gesture, attempts } = this.#owner
    const { tapBox } = this.#contacts
    // Taps survive a mere tilt, as a gesture in progress does.
    if (!gesture.taps || !tapBox || isSameRect(tapBox, box) || projectedShift(tapBox, box).isTilt) return
    attempts.stop('gesture_incomplete', 'geometry_changed')
    gesture.reset()
  }

  /** Ends the gesture, but leaves the light at the finger. */
  #giveUp(reason: string, fields: InteractionFields) {
    const { attempts, finger, warp } = this.#owner
    // `detach` also stops the tap timeout, so the same attempt can't be reported as ended twice.
    attempts.emit('gesture_incomplete', attempts.detach(), { ...fields, reason })
    finger.leaveRegion()
    this.#contacts.reset()
    warp.clear()
  }
}
