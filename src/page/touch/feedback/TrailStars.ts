import { makeAutoObservable, observableRef } from 'mobx'
import { clamp } from '../../../core/clamp'
import type { Point, Size } from '../../../core/geometry'

/** Least distance in points, and least time, between two stars. */
const STAR_SPACING = 34
const STAR_MIN_INTERVAL_MS = 90
const MAX_TRAIL_STARS = 10
const STILL = 1

/** Used in turn. `peak` is the highest opacity; `dx` and `dy` move the star off the finger's path. */
const STARS = [
  { size: 34, duration: 540, delay: 0, peak: 0.84, dx: -3, dy: 9 },
  { size: 42, duration: 620, delay: 20, peak: 0.92, dx: 4, dy: 12 },
  { size: 30, duration: 580, delay: 10, peak: 0.76, dx: 2, dy: 8 },
  { size: 38, duration: 660, delay: 25, peak: 0.86, dx: -4, dy: 11 },
] as const

export interface TrailStar extends Point {
  id: number
  size: number
  duration: number
  delay: number
  peak: number
}

const inside = (place: number, size: number, length: number) =>
  clamp(place, size / 2, Math.max(size / 2, length - size / 2))

/** Sparks that fall along the path of a stroking finger. */
export class TrailStars {
  stars: TrailStar[] = []
  #last?: Point
  #way = 0
  #lastAt?: number
  #count = 0

  constructor() {
    makeAutoObservable(this, { stars: observableRef }, { autoBind: true })
  }

  begin(point: Point) {
    this.end()
    this.#last = point
  }

  move(point: Point, time: number, room: Size, isStrong: boolean) {
    const last = this.#last
    const step = last ? Math.hypot(point.x - last.x, point.y - last.y) : 0
    if (step < STILL) return
    this.#last = point
    this.#way += step
    const since = time - (this.#lastAt ?? Number.NEGATIVE_INFINITY)
    if (since < 0) {
      this.#lastAt = undefined
      this.#way = 0
      return
    }
    if (this.#way < STAR_SPACING || since < STAR_MIN_INTERVAL_MS) return
    this.#way = 0
    this.#lastAt = time
    const { dx, dy, peak, ...star } = STARS[this.#count % STARS.length]!
    this.#count += 1
    const next = {
      ...star,
      id: this.#count,
      x: inside(point.x + dx, star.size, room.width),
      y: inside(point.y + dy, star.size, room.height),
      peak: Math.min(1, peak + (isStrong ? 0.05 : 0)),
    }
    this.stars = [...this.stars, next].slice(-MAX_TRAIL_STARS)
  }

  /** Ends the stroke; sparks that are already falling continue. */
  end() {
    this.#last = undefined
    this.#way = 0
    this.#lastAt = undefined
  }

  gone(id: number) {
    this.stars = this.stars.filter(star => star.id !== id)
  }

  clear() {
    this.end()
    this.stars = []
  }
}
