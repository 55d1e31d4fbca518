import { Animated, Easing } from 'react-native'

const ENTRY = 250
const EXIT = (ENTRY * 2) / 3
/** The movement that follows a finger starts at once; later ones have nothing to do with it. */
const THROW_LASTS = 100
/** Comes to rest without swinging, in about the time of an entry. */
const SPRING = {
  stiffness: 400,
  damping: 40,
  mass: 1,
  overshootClamping: true,
  restDisplacementThreshold: 0.002,
  restSpeedThreshold: 0.1,
}

/** How much of a dialog or sheet is there: 0 is gone, 1 is open. It moves by itself, or with a finger. */
export class Presence {
  readonly value = new Animated.Value(0)
  #isClosing = false
  #thrown?: { speed: number; at: number }

  get isClosing() {
    return this.#isClosing
  }

  open = (isAnimated = true, then?: () => void) => {
    this.#isClosing = false
    this.#move(1, isAnimated ? ENTRY : 0, then)
  }

  close = (isAnimated = true, then?: () => void) => {
    this.#isClosing = true
    this.#move(0, isAnimated ? EXIT : 0, then)
  }

  /** A finger has it. */
  hold = (part: number) => this.value.setValue(Math.min(1, Math.max(0, part)))

  /** The finger lets go; the next movement goes on with its speed, in wholes a second. */
  letGo = (speed: number) => {
    this.#thrown = { speed, at: performance.now() }
  }

  #move(toValue: 0 | 1, duration: number, then?: () => void) {
    const thrown = this.#thrown && performance.now() - this.#thrown.at < THROW_LASTS && this.#thrown
    const movement = thrown
      ? Animated.spring(this.value, { ...SPRING, toValue, velocity: thrown.speed, useNativeDriver: true })
      : Animated.timing(this.value, {
          toValue,
          duration,
          easing: Easing.out(Easing.cubic),
          useNativeDriver: true,
        })
    movement.start(({ finished }) => finished && then?.())
  }
}
