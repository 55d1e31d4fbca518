import { clamp } from '../../core/clamp'
import type { Point } from '../../core/geometry'

/** Side of the square picture, relative to the height of the view. */
export const OVERSIZE = 1.18
/** Points per second at the reference height. */
const SPEED = 30
const REFERENCE_HEIGHT = 873
/** Least distance to a new target, as a part of the available way. */
const SHORTEST_WAY = 0.28
/** Distance in points at which a target counts as reached. */
const ARRIVED = 22
/** Milliseconds until a change of speed is complete. */
const SMOOTHING = 1600
/** Milliseconds; limits the jump after a stall. */
const LONGEST_STEP = 64
/** Vertical targets are listed twice, to be chosen more often. */
const TARGETS = ['left', 'right', 'upper', 'lower', 'upper', 'lower', 'centre'] as const

/** Size of the view and of the larger square picture behind it. */
export interface DriftRoom {
  width: number
  height: number
  /** Side of the square picture. */
  side: number
}

/** Position of the picture's upper left corner relative to the view: never above 0. */
export interface Drift extends Point {
  target: Point
  velocity: Point
  /** When the next target is chosen, by `performance.now()`. */
  turnsAt: number
  /** How far the picture extends beyond the view. */
  travel: Point
}

type Random = () => number

/** How far the picture extends beyond the view. Positions lie between this, negated, and 0. */
const travelOf = ({ width, height, side }: DriftRoom): Point => ({
  x: Math.max(0, side - width),
  y: Math.max(0, side - height),
})

const scaleOf = ({ height }: DriftRoom) => height / REFERENCE_HEIGHT
const speedOf = (room: DriftRoom) => SPEED * scaleOf(room)

/** Chooses a random target: up or down along the figure, to a side, or near the middle. */
function chooseTarget({ x, y }: Point, travel: Point, random: Random): { target: Point; isUpright: boolean } {
  const between = (low: number, high: number) => low + (high - low) * random()
  const kind = TARGETS[Math.min(TARGETS.length - 1, Math.floor(random() * TARGETS.length))]!
  const isUpright = kind === 'upper' || kind === 'lower'
  const shortest = SHORTEST_WAY * (isUpright ? travel.y : Math.hypot(travel.x, travel.y))
  const part = {
    x: travel.x ? (x + travel.x) / travel.x : 0.5,
    y: travel.y ? (y + travel.y) / travel.y : 0.5,
  }
  const places: Record<typeof kind, () => Point> = {
    left: () => ({ x: between(0.72, 0.96), y: between(0.22, 0.78) }),
    right: () => ({ x: between(0.04, 0.28), y: between(0.22, 0.78) }),
    upper: () => ({
      x: between(part.x - 0.03, part.x + 0.03),
      y: part.y < 0.5 ? between(0.82, 1) : between(0, 0.18),
    }),
    lower: () => places.upper(),
    centre: () => ({ x: between(0.34, 0.66), y: between(0.32, 0.68) }),
  }
  let target = { x, y }
  for (let tries = 0; tries < 8; tries++) {
    const place = places[kind]()
    target = { x: (clamp(place.x, 0, 1) - 1) * travel.x, y: (clamp(place.y, 0, 1) - 1) * travel.y }
    const way = isUpright ? Math.abs(target.y - y) : Math.hypot(target.x - x, target.y - y)
    if (way >= shortest) break
  }
  return { target, isUpright }
}

function turn(drift: Omit<Drift, 'travel'>, room: DriftRoom, now: number, random: Random): Drift {
  const travel = travelOf(room)
  const { target, isUpright } = chooseTarget(drift, travel, random)
  const way = Math.hypot(target.x - drift.x, target.y - drift.y)
  const seconds = clamp(way / (1.08 * speedOf(room)), 2.8, 6.6)
  const [soon, late] = isUpright ? [0.9, 1.02] : [0.72, 0.9]
  return { ...drift, travel, target, turnsAt: now + 1000 * seconds * (soon + (late - soon) * random()) }
}

/** Begins in the middle of the picture. */
export function startDrift(room: DriftRoom, now: number, random: Random = Math.random): Drift {
  const travel = travelOf(room)
  const middle = { x: -travel.x / 2, y: -travel.y / 2 }
  return turn({ ...middle, target: middle, velocity: { x: 0, y: 0 }, turnsAt: 0 }, room, now, random)
}

/** Continues the drift after the view was resized, at the same part of the picture. */
export function moveDrift(drift: Drift, room: DriftRoom, now: number, random: Random = Math.random): Drift {
  const travel = travelOf(room)
  const along = (axis: 'x' | 'y') => (drift[axis] * travel[axis]) / (drift.travel[axis] || 1)
  return turn({ ...drift, x: along('x'), y: along('y') }, room, now, random)
}

/** Returns the acceleration away from an edge that is nearer than `margin`. */
function fromEdge(place: number, travel: number, margin: number, push: number) {
  if (place < margin - travel) return push
  return place > -margin ? -push : 0
}

/** Advances the drift by a frame; `elapsed` is the time since the last one in milliseconds. */
export function stepDrift(
  drift: Drift,
  room: DriftRoom,
  now: number,
  elapsed: number,
  random: Random = Math.random,
): Drift {
  const time = clamp(elapsed, 1, LONGEST_STEP)
  const travel = travelOf(room)
  const speed = speedOf(room)
  const cruise = speed * (0.78 + 0.22 * Math.sin(now / 2300))
  const way = { x: drift.target.x - drift.x, y: drift.target.y - drift.y }
  const distance = Math.max(0.001, Math.hypot(way.x, way.y))
  const yielding = 1 - 0.001 ** (time / SMOOTHING)

  const along = (axis: 'x' | 'y', margin: number, push: number) => {
    const before = drift.velocity[axis]
    const velocity = before + ((way[axis] / distance) * cruise - before) * yielding
    const place = drift[axis] + (velocity * time) / 1000
    return {
      place: clamp(place, -travel[axis], 0),
      velocity: velocity + fromEdge(place, travel[axis], margin, (push * speed * time) / 1000),
    }
  }
  const x = along('x', Math.max(18, 0.08 * travel.x), 0.3)
  const y = along('y', Math.max(10, 0.12 * travel.y), 0.2)
  const next = { ...drift, x: x.place, y: y.place, velocity: { x: x.velocity, y: y.velocity } }
  return now >= drift.turnsAt || distance < ARRIVED ? turn(next, room, now, random) : next
}

/** Offset that imitates a hand-held camera: a slow sway with a slight tremble. */
export function swayAt(now: number, room: DriftRoom): Point {
  const time = now / 1000
  const wave = (size: number, pace: number, ahead = 0) => size * Math.sin(pace * time + ahead)
  const early = Math.PI / 2
  return {
    x:
      scaleOf(room) *
      (wave(1.3, 0.72) + wave(0.55, 1.31) + wave(1.1, 8.7) + wave(0.55, 15.3) + wave(0.22, 27.1)),
    y:
      scaleOf(room) *
      (wave(1.1, 0.58, early) +
        wave(0.45, 0.97) +
        wave(0.9, 7.9, early) +
        wave(0.46, 13.1) +
        wave(0.2, 24.5, early)),
  }
}
