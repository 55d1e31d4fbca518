import { type Hotspots, hitSlots, hits, prepareHotspots } from '../hitRegions'
import type { OutfitSlot, PicturePoint } from '../OutfitPack'

// Lengths are parts of the picture's shorter side, times are milliseconds.

/** A press that lasts longer, or moves farther, isn't a tap. */
const LONGEST_TAP = 290
const TAP_REACH = 0.018
const TAP_PATH = 0.04
/** Smaller steps are the tremor of a hand, and don't count. */
const SMALLEST_STEP = 0.0018
/** After a longer pause, a step adds neither time nor distance to a stroke. */
const RUB_PAUSE = 300
/** Most time that one step adds to a stroke. */
const LONGEST_STEP = 120
/** Least distance of a stroke. */
export const RUB_PATH = 0.1
/** How far a lift may drift sideways: `least`, or this part of the way up if that is more. */
const LIFT_DRIFT = { least: 0.035, ofWay: 0.9 }

/** One finger on the picture. */
interface Grip {
  /** Slots whose gesture this may become. */
  matches: OutfitSlot[]
  origin: PicturePoint
  /** Where and when the last step that counted ended. */
  last: PicturePoint
  lastMove: number
  readonly start: number
  path: number
  /** Time spent moving, in milliseconds. */
  ms: number
  /** Greatest distance from `origin`. */
  peak: number
  aspect: number
  shortSidePt: number
  readonly hotspots: Hotspots
  /** True while a stroke is outside all regions that can be stroked. */
  isOutside: boolean
}

/** Taps so far, for a slot that needs several. */
export interface Taps {
  id: string
  /** When the last tap ended. */
  time: number
  count: number
}

const isRub = ({ gesture }: OutfitSlot) => gesture.kind === 'rub'

/** Recognises taps, strokes and lifts. Points are relative to the role's picture. */
export class OutfitGesture {
  grip: Grip | null = null
  taps: Taps | null = null

  /** Begins a gesture on those `slots` that are under the point, and returns the first of them. */
  down(
    slots: readonly OutfitSlot[],
    point: PicturePoint,
    time: number,
    aspect = 1,
    shortSidePt = 600,
    hotspots = prepareHotspots(slots),
  ): OutfitSlot | null {
    const matches = hitSlots(slots, point, aspect, shortSidePt, hotspots)
    this.grip = matches.length
      ? {
          matches,
          origin: point,
          last: point,
          lastMove: time,
          start: time,
          path: 0,
          ms: 0,
          peak: 0,
          aspect,
          shortSidePt,
          hotspots,
          isOutside: false,
        }
      : null
    if (!matches.some(({ id }) => id === this.taps?.id)) this.taps = null
    return matches[0] ?? null
  }

  /** Returns the slot whose gesture this step completes. */
  move(point: PicturePoint, time: number): OutfitSlot | null {
    const { grip } = this
    if (!grip) return null
    grip.peak = Math.max(grip.peak, distance(grip.aspect, grip.origin, point))
    this.#forgetTapsOfWay(grip)
    const isOn = (slot: OutfitSlot, at = point) => this.#isOn(grip, slot, at)
    const rubs = grip.matches.filter(isRub)
    const isOutside = rubs.length > 0 && !rubs.some(slot => isOn(slot))
    const returns =
      rubs.length > 0 && !isOutside && (grip.isOutside || !rubs.some(rub => isOn(rub, grip.last)))

    grip.matches = grip.matches.filter(
      slot => slot.gesture.kind === 'lift' || (isOutside && isRub(slot)) || isOn(slot),
    )
    grip.isOutside = isOutside
    if (!grip.matches.length) {
      this.reset()
      return null
    }
    // A step that leaves the region, or returns to it, doesn't count as stroking.
    if (isOutside || returns) Object.assign(grip, { last: point, lastMove: time })
    else this.#count(grip, point, time)
    return this.#complete(grip, point, isOutside || returns)
  }

  /** Lifts the finger. Returns the slot whose gesture that completes. */
  up(point: PicturePoint, time: number): OutfitSlot | null {
    const completed = this.move(point, time)
    const { grip, taps } = this
    if (!grip) return completed
    this.grip = null
    this.taps = null
    const slot = grip.matches.find(slot => slot.gesture.kind === 'poke' && this.#isOn(grip, slot, point))
    const isTap = grip.peak <= TAP_REACH && grip.path <= TAP_PATH && time - grip.start <= LONGEST_TAP
    if (slot?.gesture.kind !== 'poke' || !isTap) return null
    const { count, gapMs } = slot.gesture
    const follows = taps?.id === slot.id && time - taps.time <= gapMs
    const tapped = follows ? taps.count + 1 : 1
    if (tapped >= count) return slot
    this.taps = { id: slot.id, time, count: tapped }
    return null
  }

  reset() {
    this.grip = null
    this.taps = null
  }

  #count(grip: Grip, point: PicturePoint, time: number) {
    const step = distance(grip.aspect, grip.last, point)
    if (step < SMALLEST_STEP) return
    const interval = time - grip.lastMove
    if (interval >= 0 && interval <= RUB_PAUSE) {
      grip.ms += Math.min(LONGEST_STEP, interval)
      grip.path += step
    }
    grip.last = point
    grip.lastMove = time
    this.#forgetTapsOfWay(grip)
  }

  /** A stroke interrupts a series of taps. */
  #forgetTapsOfWay({ peak, path }: Grip) {
    if (peak > TAP_REACH || path > TAP_PATH) this.taps = null
  }

  #complete(grip: Grip, point: PicturePoint, onlyLifts: boolean): OutfitSlot | null {
    const [x, y] = unitsOf(grip.aspect)
    const lifted = grip.origin[1] - point[1]
    const drift = Math.abs(point[0] - grip.origin[0]) * x
    const isStraight = drift <= Math.max(LIFT_DRIFT.least, LIFT_DRIFT.ofWay * lifted * y)
    const isDone = ({ gesture }: OutfitSlot) => {
      if (gesture.kind === 'lift') return lifted >= gesture.distance && isStraight
      if (gesture.kind === 'rub') return !onlyLifts && grip.path >= RUB_PATH && grip.ms >= gesture.durationMs
      return false
    }
    const slot = grip.matches.find(isDone) ?? null
    if (slot) this.reset()
    return slot
  }

  #isOn = ({ aspect, shortSidePt, hotspots }: Grip, slot: OutfitSlot, point: PicturePoint) =>
    hits(slot, point, aspect, shortSidePt, hotspots)
}

/** The picture's width and height, in units of its shorter side. */
const unitsOf = (aspect: number) => [Math.max(1, aspect), Math.max(1, 1 / aspect)] as const

function distance(aspect: number, from: PicturePoint, to: PicturePoint) {
  const [x, y] = unitsOf(aspect)
  return Math.hypot((to[0] - from[0]) * x, (to[1] - from[1]) * y)
}
