import { Animated } from 'react-native'
import { clamp } from '../../core/clamp'

/** How long a finger's speed carries on, in milliseconds: as on a phone's lists. */
const CARRY = 325
/** By then the rest of the way is less than a pixel. */
const LASTS = 6
/** Shorter ways aren't worth a movement. */
const SMALLEST = 0.5

const slowing = (part: number) => (1 - Math.exp(-LASTS * part)) / (1 - Math.exp(-LASTS))

/**
 * A length that a finger moves. Let go, it glides on with the finger's speed, ever slower, and comes to rest inside
 * its bounds. Where it is can be asked at any time.
 */
export class Gliding {
  /** Where it is, or where it comes to rest. */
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

  /** A finger takes hold of it. */
  hold() {
    this.set(this.value)
  }

  /** `speed` in points a millisecond. */
  letGo(speed: number, min: number, max: number) {
    const from = this.value
    const way = clamp(from + speed * CARRY, min, max) - from
    if (Math.abs(way) < SMALLEST || way * speed <= 0) return this.set(clamp(from, min, max))
    this.rest = from + way
    // Where a bound shortens the way it slows down sooner, but begins as fast.
    this.#glide = { way, duration: (LASTS * way) / speed, begin: performance.now() }
  }

  /** Lets an animated value go the same way by itself, or what `shape` makes of it. */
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
