import { Animated, Easing } from 'react-native'
import { clamp } from '../core/clamp'
import { SECOND } from '../core/time'

/** Duration of opening, in milliseconds. */
const ENTRY = 250
export const EXIT = (ENTRY * 2) / 3
/** Milliseconds; a movement that begins this soon after the finger was lifted continues its speed, later ones don't. */
const THROW_LASTS = 100
/**
 * Brings back what a finger has released: it continues with the finger's speed, and comes to rest in about the time of
 * `ENTRY`.
 */
const SPRING = {
  stiffness: 400,
  damping: 40,
  mass: 1,
  overshootClamping: true,
  restDisplacementThreshold: 0.002,
  restSpeedThreshold: 0.1,
}

/** How far a dialog or sheet is open: 0 is closed, 1 is open. It is animated, or follows a finger. */
export class Presence {
  readonly value = new Animated.Value(0)
  readonly #entry: number
  #isClosing = false
  #held = 1
  #thrown?: { speed: number; at: number }

  constructor(entry = ENTRY) {
    this.#entry = entry
  }

  get isClosing() {
    return this.#isClosing
  }

  open = (isAnimated = true) => {
    this.#isClosing = false
    const speed = this.#speed
    if (speed === undefined) this.#glide(1, isAnimated ? this.#entry : 0)
    else
      Animated.spring(this.value, { ...SPRING, toValue: 1, velocity: speed, useNativeDriver: true }).start()
  }

  close = (isAnimated = true, then?: () => void) => {
    this.#isClosing = true
    const speed = this.#speed ?? 0
    // A movement that slows down evenly starts at twice its average speed.
    const duration = speed < 0 ? Math.min(EXIT, (2 * this.#held * SECOND) / -speed) : EXIT
    this.#glide(0, isAnimated ? duration : 0, then)
  }

  /** Follows a finger. Only `open` interrupts the closing, whose end is awaited. */
  hold = (part: number) => {
    if (this.#isClosing) return
    this.#held = clamp(part, 0, 1)
    this.value.setValue(this.#held)
  }

  /** Called when the finger is lifted. The next movement continues with `speed`, the change of `value` per second. */
  letGo = (speed: number) => {
    this.#thrown = { speed, at: performance.now() }
  }

  get #speed() {
    return this.#thrown && performance.now() - this.#thrown.at < THROW_LASTS ? this.#thrown.speed : undefined
  }

  #glide(toValue: 0 | 1, duration: number, then?: () => void) {
    const easing = Easing.out(toValue ? Easing.cubic : Easing.quad)
    Animated.timing(this.value, { toValue, duration, easing, useNativeDriver: true }).start(
      ({ finished }) => finished && then?.(),
    )
  }
}
