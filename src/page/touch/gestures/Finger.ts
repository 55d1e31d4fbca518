import type { RawTouch } from './InteractionHost'
import type { OutfitInteraction } from './OutfitInteraction'
import type { Placement, WindowPoint } from './picture'

/** The finger on the role, for its visible effects: where it is, and whether the region under it reacts. */
export class Finger {
  readonly #owner: OutfitInteraction
  /** Increases with each touch. */
  touchId = 0
  /** Null while no finger is down. */
  point: WindowPoint | null = null
  /** The finger stays down while a reaction is pending. */
  isFollowing = false
  /** Touched while a reaction's clip plays: causes light and haptics, but no gesture. */
  isOnlySeen = false
  /** Whether the region under the finger reacts, and the placement by which that was found. */
  #zone: { inside: boolean; place?: Placement } = { inside: false }

  constructor(owner: OutfitInteraction) {
    this.#owner = owner
  }

  land({ pageX, pageY, timestamp }: RawTouch, isOnlySeen: boolean) {
    this.touchId += 1
    this.point = { pageX, pageY }
    this.isOnlySeen = isOnlySeen
    this.isFollowing = this.#owner.reactions.pending !== null
    this.#zone = { inside: false }
    this.#owner.host.feedback({ kind: 'contact', pageX, pageY, time: timestamp, touchId: this.touchId })
  }

  moveTo({ pageX, pageY, timestamp }: RawTouch) {
    if (pageX === this.point?.pageX && pageY === this.point.pageY) return
    this.point = { pageX, pageY }
    this.#owner.host.feedback({ kind: 'rub', pageX, pageY, time: timestamp })
    if (this.#owner.reactions.pending) this.checkRegion()
  }

  lift(point: WindowPoint) {
    if (this.point) {
      this.point = point
      this.checkRegion()
      this.point = null
      this.#owner.host.feedback({ kind: 'release' })
    }
    this.isFollowing = this.isOnlySeen = false
  }

  /** Checks whether the region under the finger reacts, and reports changes. `press` is where the finger came down. */
  checkRegion(place = this.#zone.place, press?: WindowPoint) {
    if (!place) return
    this.#zone.place = place
    const inside = this.point !== null && this.#answers(this.point, place)
    this.#tell(inside, press && this.#answers(press, place) ? press : undefined)
  }

  /** Reports that nothing under the finger reacts any more. */
  leaveRegion() {
    this.#tell(false)
  }

  /** Whether a region that reacts lies under the point, by the placement last looked at. */
  isInside = (point: WindowPoint) =>
    this.#zone.inside && this.#zone.place !== undefined && this.#answers(point, this.#zone.place)

  forget(keepsReaction: boolean) {
    this.point = null
    this.isFollowing = this.isOnlySeen = false
    this.#zone = { inside: false }
    this.#owner.host.feedback({ kind: keepsReaction ? 'clear-base' : 'clear' })
  }

  #answers(point: WindowPoint, place: Placement) {
    const { host, slotsAt, isUnlocked } = this.#owner
    return host.frame?.cycle === place.cycle && slotsAt(point, place).some(isUnlocked)
  }

  #tell(inside: boolean, press?: WindowPoint) {
    if (inside === this.#zone.inside && !press) return
    this.#zone.inside = inside
    this.#owner.host.feedback({ kind: 'zone', touchId: this.touchId, inside, press })
  }
}
