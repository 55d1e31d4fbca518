/** A point of a smooth outline; `true` makes it a corner. */
export type Point = readonly [x: number, y: number, corner?: boolean]

/** Length of the Bézier handles as a share of the segment: with four points this gives a circle. */
const BEND = 0.37

/** Returns a smooth path through all points. Segments that lead to a corner are still curved. */
export function soft(points: readonly Point[], isClosed = true): Path2D {
  const path = new Path2D()
  const count = points.length
  const at = (i: number) => points[isClosed ? (i + count) % count : Math.min(count - 1, Math.max(0, i))]!
  /** Returns the handle at point `i` for the segment that leads to `other`. */
  const handle = (i: number, other: Point, forwards: boolean): [number, number] => {
    const [here, before, after] = [at(i), at(i - 1), at(i + 1)]
    const piece = Math.hypot(other[0] - here[0], other[1] - here[1]) * BEND
    const [from, to] = here[2] ? [here, other] : forwards ? [before, after] : [after, before]
    const length = Math.hypot(to[0] - from[0], to[1] - from[1]) || 1
    return [here[0] + ((to[0] - from[0]) / length) * piece, here[1] + ((to[1] - from[1]) / length) * piece]
  }
  path.moveTo(points[0]![0], points[0]![1])
  for (let i = 0; i < (isClosed ? count : count - 1); i++) {
    const to = at(i + 1)
    path.bezierCurveTo(...handle(i, to, true), ...handle(i + 1, at(i), false), to[0], to[1])
  }
  if (isClosed) path.closePath()
  return path
}

/** Mirrors the right half of an outline, listed from top to bottom, to complete it. */
export function both(half: readonly Point[], axis = 500): Point[] {
  const other = mirror(half, axis).filter(point => point[0] !== axis)
  return [...half, ...other.reverse()]
}

const mirror = (points: readonly Point[], axis: number): Point[] =>
  points.map(([x, y, corner]): Point => [2 * axis - x, y, corner])

/** Returns an outline of the right half for the right side (1) or mirrored for the left one (-1). */
export const onSide = (side: number, points: readonly Point[]): readonly Point[] =>
  side > 0 ? points : mirror(points, 500)

export function ellipse(x: number, y: number, width: number, height = width, turn = 0): Path2D {
  const path = new Path2D()
  path.ellipse(x, y, width, height, turn, 0, 2 * Math.PI)
  return path
}

export function roundBox(
  x: number,
  y: number,
  width: number,
  height: number,
  corner: number | number[],
): Path2D {
  const path = new Path2D()
  path.roundRect(x, y, width, height, corner)
  return path
}
