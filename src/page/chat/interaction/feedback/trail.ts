import type { Point } from './place'

/** A place where the finger was. A live one is provisional: the next takes its place. */
export interface TrailPoint extends Point {
  time: number
  live?: boolean
}

/** Along the way, in points. */
const LONGEST = 76
/** A hand that rests trembles so much. */
const STILL = 1.25
const PAUSE = 750
const OLDEST = 5000
const MOST_POINTS = 80

const between = (one: Point, other: Point) => Math.hypot(other.x - one.x, other.y - one.y)

/** The last part of a finger's way, with the point that it has come to. */
export function appendTrail(trail: readonly TrailPoint[], { x, y }: Point, time: number): TrailPoint[] {
  const last = trail.at(-1)
  if (!last || time - last.time > PAUSE) return [{ x, y, time }]
  const kept = last.live ? trail.slice(0, -1) : trail
  const before = kept.at(-1)
  const head: TrailPoint = { x, y, time }
  if (before && between(before, head) <= STILL) head.live = true
  const result = [head]
  let length = 0
  for (const point of kept.toReversed()) {
    if (result.length >= MOST_POINTS || time - point.time > OLDEST) break
    const next = result[0]!
    const segment = between(point, next)
    if (!segment && !head.live) continue
    if (length + segment >= LONGEST) {
      const share = (LONGEST - length) / segment
      const cut = { x: next.x + (point.x - next.x) * share, y: next.y + (point.y - next.y) * share }
      result.unshift({ ...cut, time: point.time })
      break
    }
    result.unshift({ x: point.x, y: point.y, time: point.time })
    length += segment
  }
  return result
}

/** A straight piece of the ribbon around its middle; `part` of its full width, which it has at the finger. */
export interface RibbonPiece extends Point {
  length: number
  /** In radians. */
  turn: number
  part: number
}

/** Short enough that no corner shows, and as few as can be. */
const PIECE = 7
const SHORTEST = 2

/** Corners of a finger's way are those of the screen's clock, not of the hand. */
const smoothed = (points: readonly Point[]): Point[] =>
  points.map((point, at) => {
    const [before, after] = [points[at - 1], points[at + 1]]
    if (!before || !after) return point
    return { x: (before.x + 2 * point.x + after.x) / 4, y: (before.y + 2 * point.y + after.y) / 4 }
  })

/** The trail as a ribbon that grows from nothing to its width at the finger. */
export function ribbon(trail: readonly Point[]): RibbonPiece[] {
  const corners = smoothed(trail)
  const lengths = corners.map((corner, at) => (at ? between(corners[at - 1]!, corner) : 0))
  const whole = lengths.reduce((sum, length) => sum + length, 0)
  if (whole < SHORTEST) return []
  const pieces: RibbonPiece[] = []
  let start = corners[0]!
  let way = 0
  for (const [at, corner] of corners.entries()) {
    way += lengths[at]!
    const length = between(start, corner)
    if (length < PIECE && at < corners.length - 1) continue
    if (!length) continue
    pieces.push({
      x: (start.x + corner.x) / 2,
      y: (start.y + corner.y) / 2,
      length,
      turn: Math.atan2(corner.y - start.y, corner.x - start.x),
      part: (way - length / 2) / whole,
    })
    start = corner
  }
  return pieces
}
