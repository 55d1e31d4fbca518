import { Animated } from 'react-native'
import { clamp } from '../../core/clamp'

/** Time constant of the deceleration in milliseconds, as in native lists. */
const CARRY = 325
/** Length of a glide in time constants; the way left after it is less than a pixel. */
const LASTS = 6
/** In points; shorter ways aren't animated. */
const SMALLEST = 0.5

const slowing = (part: number) => (1 - Math.exp(-LASTS * part)) / (1 - Math.exp(-LASTS))

/** A coordinate with inertia: once let go it glides on, slows down and stops within its bounds. */
export class Gliding {
  /** The current value, or the one at which the glide will end. */
  rest = 0
  #glide?: { way: number; duration: number; begin: number }

  get isGliding() {
    return this.#part < 1
  }

  get value() {
    return this.#at(this.#part)
  }

  set(value: number) {
    this.#glide = undefined
    this.rest = value
  }

  /** Stops the glide where it is. */
  hold() {
    this.set(this.value)
  }

  /** `speed` in points per millisecond. */
  letGo(speed: number, min: number, max: number) {
    const from = this.value
    const way = clamp(from + speed * CARRY, min, max) - from
    if (Math.abs(way) < SMALLEST || way * speed <= 0) return this.set(clamp(from, min, max))
    this.rest = from + way
    // A bound that shortens the way shortens the time, too: the initial speed stays the same.
    this.#glide = { way, duration: (LASTS * way) / speed, begin: performance.now() }
  }

  /** Runs the same glide on an animated value, mapped by `shape`. */
  animate(value: Animated.Value, shape = (place: number) => place) {
    const from = shape(this.#at(0))
    const to = shape(this.rest)
    if (!this.#glide || from === to) return value.setValue(to)
    const easing = (part: number) => (shape(this.#at(part)) - from) / (to - from)
    const { duration } = this.#glide
    Animated.timing(value, { toValue: to, duration, easing, useNativeDriver: true }).start()
  }

  #at = (part: number) => this.rest - (this.#glide?.way ?? 0) * (1 - slowing(part))

  get #part() {
    if (!this.#glide) return 1
    const { begin, duration } = this.#glide
    return clamp((performance.now() - begin) / duration, 0, 1)
  }
}
