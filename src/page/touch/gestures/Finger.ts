import type { InteractionHost, RawTouch } from './InteractionHost'
import type { OutfitInteraction } from './OutfitInteraction'
import type { Placement, WindowPoint } from './picture'

interface FingerHost {
  readonly host: InteractionHost
  readonly reactions: Pick<OutfitInteraction['reactions'], 'pending'>
  readonly isUnlocked: OutfitInteraction['isUnlocked']
  readonly slotsAt: OutfitInteraction['slotsAt']
}

/** The finger on the role, as far as it can be seen: where it is, and whether something answers there. */
export class Finger {
  readonly #owner: FingerHost
  /** Numbers the touches. */
  touchId = 0
  /** Where it is; null while there is none. */
  point: WindowPoint | null = null
  /** It stays on the screen while the role reacts. */
  isFollowing = false
  /** It came while the role reacts: it is only seen and felt. */
  isOnlySeen = false
  /** Whether something answers, and for which place of the picture that was found. */
  #zone: { inside: boolean; place?: Placement } = { inside: false }

  constructor(owner: FingerHost) {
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

  /** False when it has stayed where it was. */
  moveTo({ pageX, pageY, timestamp }: RawTouch) {
    if (pageX === this.point?.pageX && pageY === this.point.pageY) return
    this.point = { pageX, pageY }
    this.#owner.host.feedback({ kind: 'rub', pageX, pageY, time: timestamp })
    if (this.#owner.reactions.pending) this.look()
  }

  lift(point: WindowPoint) {
    if (this.point) {
      this.point = point
      this.look()
      this.point = null
      this.#owner.host.feedback({ kind: 'release' })
    }
    this.isFollowing = this.isOnlySeen = false
  }

  /** Looks what answers where the finger is; `press` is where it came down. */
  look(place = this.#zone.place, press?: WindowPoint) {
    if (!place) return
    this.#zone.place = place
    const inside = this.point !== null && this.#answers(this.point, place)
    this.#tell(inside, press && this.#answers(press, place) ? press : undefined)
  }

  /** Nothing answers there any more. */
  lose() {
    this.#tell(false)
  }

  /** Whether the point is where something answers, as the finger's touch has shown. */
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
