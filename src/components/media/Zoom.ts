import { Animated } from 'react-native'
import { clamp } from '../../core/clamp'
import type { Movable, Movement, Speed } from '../camera/Fingers'
import { Gliding } from '../camera/Gliding'

export const LARGEST = 3
/** Changes of scale up to this are ignored: fingers tremble. */
const SLACK = 0.02
const BACK_TAKES = 180

/**
 * A page that can be zoomed with two fingers and then moved with one. At its original size it leaves single touches to
 * the views inside and around it.
 */
export class Zoom implements Movable {
  readonly #smallest: number
  readonly #onZoom: (isZoomed: boolean) => void
  #size = { width: 0, height: 0 }
  #scale = 1
  readonly #x = new Gliding()
  readonly #y = new Gliding()
  #held = { scale: 1, x: 0, y: 0 }
  /** Undefined until the first `reset` reports it: the list may remember the zoom of what was shown here before. */
  #isZoomed?: boolean
  readonly #shown = { x: new Animated.Value(0), y: new Animated.Value(0), scale: new Animated.Value(1) }
  readonly transform = [
    { translateX: this.#shown.x },
    { translateY: this.#shown.y },
    { scale: this.#shown.scale },
  ]

  constructor(smallest: number, onZoom: (isZoomed: boolean) => void) {
    this.#smallest = smallest
    this.#onZoom = onZoom
  }

  /** Returns to the original size, and sets the size of the page. */
  reset(width: number, height: number) {
    this.#size = { width, height }
    this.#rest(0)
  }

  wants = (fingers: number) => fingers > 1 || this.#isZoomed === true

  hold() {
    this.#x.hold()
    this.#y.hold()
    this.#held = { scale: this.#scale, x: this.#x.rest, y: this.#y.rest }
  }

  follow({ from, dx, dy, stretch }: Movement) {
    const { scale, x, y } = this.#held
    this.#scale = clamp(scale * stretch, this.#smallest, LARGEST)
    // Keeps the point between the fingers in place.
    const growth = this.#scale / scale - 1
    const { width, height } = this.#size
    const [right, lower] = this.#reach
    this.#x.set(clamp(x + dx - (from.x - width / 2 - x) * growth, -right, right))
    this.#y.set(clamp(y + dy - (from.y - height / 2 - y) * growth, -lower, lower))
    this.#tell(Math.abs(this.#scale - 1) > SLACK)
    this.#shown.x.setValue(this.#x.rest)
    this.#shown.y.setValue(this.#y.rest)
    this.#shown.scale.setValue(this.#scale)
  }

  letGo(speed: Speed) {
    if (this.#scale <= 1 + SLACK) return this.#rest(BACK_TAKES)
    const [right, lower] = this.#reach
    this.#x.letGo(speed.x, -right, right)
    this.#y.letGo(speed.y, -lower, lower)
    this.#x.animate(this.#shown.x)
    this.#y.animate(this.#shown.y)
  }

  /** How far the zoomed page can be moved before its edge comes into view. */
  get #reach() {
    const more = Math.max(0, this.#scale - 1) / 2
    return [this.#size.width * more, this.#size.height * more] as const
  }

  #rest(duration: number) {
    this.#scale = 1
    this.#x.set(0)
    this.#y.set(0)
    this.#tell(false)
    const { x, y, scale } = this.#shown
    const to = (value: Animated.Value, toValue: number) =>
      Animated.timing(value, { toValue, duration, useNativeDriver: true })
    Animated.parallel([to(x, 0), to(y, 0), to(scale, 1)]).start()
  }

  #tell(isZoomed: boolean) {
    if (isZoomed === this.#isZoomed) return
    this.#isZoomed = isZoomed
    this.#onZoom(isZoomed)
  }
}
