import { Animated } from 'react-native'
import type { Point } from '../../../core/geometry'

/** Length of the visible ribbon, in points. */
export const LONGEST = 76
/** Length of one piece in points: short enough that bends show no corners. */
const PIECE = 7
/** Milliseconds; after a longer rest a new ribbon begins. */
const PAUSE = 750

const between = (one: Point, other: Point) => Math.hypot(other.x - one.x, other.y - one.y)
const mixed = (one: Point, other: Point, share: number): Point => ({
  x: one.x + share * (other.x - one.x),
  y: one.y + share * (other.y - one.y),
})

/** A straight piece of the ribbon. */
export class Piece {
  readonly middle = new Animated.ValueXY()
  /** In radians. */
  readonly turn = new Animated.Value(0)
  readonly length = new Animated.Value(0)
  /** Distance that the finger had travelled at this piece. */
  readonly way = new Animated.Value(0)

  lay(from: Point, to: Point, way: number) {
    this.middle.setValue(mixed(from, to, 0.5))
    this.turn.setValue(Math.atan2(to.y - from.y, to.x - from.x))
    this.length.setValue(between(from, to))
    this.way.setValue(way)
  }
}

/**
 * The ribbon of light behind a stroking finger; it gets thinner with age. Each step only moves existing pieces, the
 * oldest first, so that React renders nothing.
 */
export class Ribbon {
  readonly pieces = Array.from({ length: Math.ceil(LONGEST / PIECE) + 1 }, () => new Piece())
  /** Distance that the finger has travelled, and how much of it is visible. */
  readonly way = new Animated.Value(0)
  readonly visibleLength = new Animated.Value(1)
  #way = 0
  #corner?: Point
  /** Direction of the finger at `#corner`, as a vector of length 1. */
  #course?: Point
  #time = 0
  #oldest = 0

  begin(point: Point, time: number) {
    this.#corner = point
    this.#course = undefined
    this.#time = time
    this.#way = 0
    for (const piece of this.pieces) piece.length.setValue(0)
    // A value that was animated natively once stays native: `setValue` then moves the pieces without rendering.
    Animated.timing(this.way, { toValue: 0, duration: 0, useNativeDriver: true }).start()
  }

  /** Ends this ribbon; the next step begins another. */
  end() {
    this.#corner = undefined
  }

  extend(point: Point, time: number) {
    const corner = this.#corner
    if (!corner || time - this.#time > PAUSE) return this.begin(point, time)
    this.#time = time
    const step = between(corner, point)
    // The newest piece is stretched to the finger until it has its full length.
    if (step < PIECE) this.#lay(corner, point)
    else this.#bend(corner, point, step)
    const way = this.#way + (step < PIECE ? step : 0)
    this.way.setValue(way)
    this.visibleLength.setValue(Math.max(1, Math.min(LONGEST, way)))
  }

  /** Draws a curve between two points: a fast finger reports few of them, and straight lines would show corners. */
  #bend(corner: Point, point: Point, step: number) {
    const course = this.#course ?? { x: (point.x - corner.x) / step, y: (point.y - corner.y) / step }
    const ahead = { x: corner.x + (course.x * step) / 2, y: corner.y + (course.y * step) / 2 }
    const count = Math.floor(step / PIECE)
    let from = corner
    for (let piece = 1; piece <= count; piece++) {
      const share = piece / count
      const to = mixed(mixed(corner, ahead, share), mixed(ahead, point, share), share)
      this.#lay(from, to)
      this.#way += between(from, to)
      this.#oldest = (this.#oldest + 1) % this.pieces.length
      from = to
    }
    const last = between(ahead, point) || 1
    this.#course = { x: (point.x - ahead.x) / last, y: (point.y - ahead.y) / last }
    this.#corner = point
  }

  #lay(from: Point, to: Point) {
    this.pieces[this.#oldest]!.lay(from, to, this.#way + between(from, to) / 2)
  }
}
