import { clamp } from '../../../core/clamp'
import type { OutfitSlot, PicturePoint, Polygon } from '../OutfitPack'
import type { OutfitInteraction } from './OutfitInteraction'
import { aspectOf, type CalmFrame } from './picture'

/**
 * Parts of the picture: a released region closer than `AT_REST` to its place is done, and a movement shorter than
 * `ARRIVED` isn't drawn.
 */
const AT_REST = 0.0003
const ARRIVED = 0.00005
const MOST_TRAVEL = 6

interface Pull {
  start: PicturePoint
  readonly aspect: number
  readonly polygon: Polygon
  readonly stiffness: number
  /** Farthest that the region moves, as a part of the picture's width. */
  readonly travel: number
  readonly settleMs: number
  readonly target: { x: number; y: number }
  readonly place: { x: number; y: number }
  frameAt: number
  isReleased: boolean
}

/** Warps the touched region: it follows the finger, and swings back on release. */
export class Warp {
  readonly #owner: OutfitInteraction
  #pull?: Pull
  #request = 0

  constructor(owner: OutfitInteraction) {
    this.#owner = owner
  }

  start(slot: OutfitSlot, start: PicturePoint, polygon: Polygon | undefined, frame: CalmFrame) {
    const { fixed, travel, stiffness, settleMs } = slot
    if (fixed === true || !travel || travel < 0 || !polygon) return
    // `||` instead of default values: the server sends null for missing fields.
    this.#pull = {
      start,
      aspect: aspectOf(frame),
      polygon,
      stiffness: clamp(stiffness || 1, 0.5, 2),
      travel: Math.min(MOST_TRAVEL, travel) / 100,
      settleMs: clamp(settleMs || 220, 80, 800),
      target: { x: 0, y: 0 },
      place: { x: 0, y: 0 },
      frameAt: 0,
      isReleased: false,
    }
  }

  /** The cloth follows the finger with growing resistance. */
  move([x, y]: PicturePoint) {
    const pull = this.#pull
    if (!pull) return
    const [dx, dy] = [x - pull.start[0], y - pull.start[1]]
    const share = pull.travel / (pull.travel * pull.stiffness + Math.hypot(dx, dy / pull.aspect))
    Object.assign(pull.target, { x: dx * share, y: dy * share })
    pull.isReleased = false
    this.#wake()
  }

  /** Corrects the starting point after the picture has moved under the finger. */
  shift(dx: number, dy: number) {
    if (this.#pull) this.#pull.start = [this.#pull.start[0] - dx, this.#pull.start[1] - dy]
  }

  release() {
    if (!this.#pull) return
    this.#pull.isReleased = true
    Object.assign(this.#pull.target, { x: 0, y: 0 })
    this.#wake()
  }

  clear() {
    cancelAnimationFrame(this.#request)
    this.#request = 0
    if (!this.#pull) return
    this.#pull = undefined
    this.#owner.host.player?.setOutfitWarp(null)
  }

  #wake() {
    this.#request ||= requestAnimationFrame(this.#frame)
  }

  #frame = (now: number) => {
    this.#request = 0
    const pull = this.#pull
    if (!pull) return
    const { host, isEnabled } = this.#owner
    if (!isEnabled || !host.frame || aspectOf(host.frame) !== pull.aspect) return this.clear()
    const { place, target } = pull
    const step = pull.frameAt ? clamp(now - pull.frameAt, 1, 60) : 16
    pull.frameAt = now
    const yielding = 1 - Math.exp((-5 * step) / pull.settleMs)
    place.x += (target.x - place.x) * yielding
    place.y += (target.y - place.y) * yielding
    if (pull.isReleased && Math.abs(place.x) + Math.abs(place.y) < AT_REST) return this.clear()
    host.player?.setOutfitWarp({ polygon: pull.polygon, center: pull.start, delta: [place.x, place.y] })
    if (Math.abs(target.x - place.x) + Math.abs(target.y - place.y) > ARRIVED) this.#wake()
  }
}
