import { type Hotspots, hitSlots, hits, prepareHotspots } from '../hitRegions'
import type { OutfitSlot, PicturePoint } from '../OutfitPack'

// Lengths are parts of the picture's shorter side, times are milliseconds.

/** A press that lasts longer, or moves farther, is no tap. */
const LONGEST_TAP = 290
const TAP_REACH = 0.018
const TAP_PATH = 0.04
/** A hand trembles: smaller steps don't count. */
const SMALLEST_STEP = 0.0018
/** After such a pause neither time nor way counts … */
const RUB_PAUSE = 300
/** … and no step counts for more time than this. */
const LONGEST_STEP = 120
/** So far a hand strokes, at least. */
export const RUB_PATH = 0.1
/** A lifting hand may drift: so far, or such a part of its way up. */
const LIFT_DRIFT = { least: 0.035, ofWay: 0.9 }

/** One finger on the picture. */
interface Grip {
  /** What it may be meant for, the likeliest first. */
  matches: OutfitSlot[]
  origin: PicturePoint
  /** Where the last step that counted ended, and when. */
  last: PicturePoint
  lastMove: number
  readonly start: number
  path: number
  /** In which it really moved. */
  ms: number
  /** How far it has been from its origin. */
  peak: number
  aspect: number
  shortSidePt: number
  readonly hotspots: Hotspots
  /** It strokes, but beside everything that can be stroked. */
  isOutside: boolean
}

/** Taps so far, of a slot that wants several. */
export interface Taps {
  id: string
  /** When the last one ended. */
  time: number
  count: number
}

const isRub = ({ gesture }: OutfitSlot) => gesture.kind === 'rub'

/** A gesture recogniser for taps, strokes and lifts. Points are those of the role's picture. */
export class OutfitGesture {
  grip: Grip | null = null
  taps: Taps | null = null

  /** `slots` are those that a touch here may mean. Returns the likeliest. */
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

  /** Returns the slot whose gesture is complete now. */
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
    // The way out, outside and back in isn't stroked.
    if (isOutside || returns) Object.assign(grip, { last: point, lastMove: time })
    else this.#count(grip, point, time)
    return this.#complete(grip, point, isOutside || returns)
  }

  /** The finger leaves. Returns the slot whose gesture is complete now. */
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

  /** A finger that strokes doesn't go on tapping. */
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

/** Shorter sides in the picture's width and height. */
const unitsOf = (aspect: number) => [Math.max(1, aspect), Math.max(1, 1 / aspect)] as const

function distance(aspect: number, from: PicturePoint, to: PicturePoint) {
  const [x, y] = unitsOf(aspect)
  return Math.hypot((to[0] - from[0]) * x, (to[1] - from[1]) * y)
}
