import { Animated } from 'react-native'
import { clamp } from '../../core/clamp'
import { type Drift, type DriftRoom, moveDrift, startDrift, stepDrift, swayAt } from './drift'
import { eachFrame } from './eachFrame'
import type { Movable, Movement, Speed } from './Fingers'
import { Gliding } from './Gliding'

const LARGEST_ZOOM = 1.5

export interface CameraRoom extends DriftRoom {
  /** Without touch the camera drifts, or rests at the picture's top or middle. In the middle it can't be moved. */
  stand: 'drift' | 'top' | 'middle'
}

/** A value that moves the native view itself; with others React Native would render each frame. */
const native = (value: number) => new Animated.Value(value, { useNativeDriver: true })

/** The user's own zoom and offset, added to the camera's movement. */
export interface CameraFraming {
  scale: number
  panX: number
  panY: number
}

/**
 * Moves the view over a picture that is larger than the screen: a slow drift makes still pictures feel alive, and the
 * user can drag and zoom on top of that. Updates animated values only: nothing is rendered anew.
 */
export class DriftingCamera implements Movable {
  readonly #random: () => number
  #room: CameraRoom = { width: 0, height: 0, side: 0, stand: 'middle' }
  #drift?: Drift
  /** The user's offset from the camera's own position. */
  readonly #x = new Gliding()
  readonly #y = new Gliding()
  #zoom = 1
  #held = { x: 0, y: 0, zoom: 1, middle: { x: 0, y: 0 } }
  #isDrifting = false
  /** Pauses the drift while fingers touch the picture. */
  #isHeld = false
  #lastFrame = 0
  #stopFrames?: () => void

  readonly #shown = { x: native(0), y: native(0), zoom: native(1) }
  #shownZoom = 1
  /**
   * Transform of the square picture; the origin is the upper left corner of the view. Never add a number to it: React
   * Native wouldn't notice its changes beside animated values. The picture inside can have a transform of its own.
   */
  readonly transform = [
    { translateX: this.#shown.x },
    { translateY: this.#shown.y },
    { scale: this.#shown.zoom },
  ]

  constructor(random = Math.random) {
    this.#random = random
  }

  get framing(): CameraFraming {
    return { scale: this.#zoom, panX: this.#x.rest, panY: this.#y.rest }
  }

  frame({ scale, panX, panY }: Partial<CameraFraming> = {}) {
    const { height, side, stand } = this.#room
    const canZoom = stand !== 'top' && Number.isFinite(scale)
    this.#zoom = canZoom ? clamp(scale!, 1, LARGEST_ZOOM) : 1
    this.#x.set(Number.isFinite(panX) ? panX! : 0)
    // Landscape: shows the picture's middle, where faces are, instead of its top.
    const first = stand === 'top' ? (height - side) / 2 : 0
    this.#y.set(Number.isFinite(panY) ? panY! : first)
    this.#draw()
  }

  fit(room: CameraRoom) {
    const before = this.#room
    const now = performance.now()
    this.#room = room
    if (room.stand === 'top') this.#drift = undefined
    if (room.stand === 'drift' && room.width > 0 && room.height > 0) {
      const isSame = room.width === before.width && room.height === before.height && room.side === before.side
      if (!this.#drift) this.#drift = startDrift(room, now, this.#random)
      else if (!isSame) this.#drift = moveDrift(this.#drift, room, now, this.#random)
    }
    this.#draw()
  }

  /** Starts the drift. Returns the function that stops it. */
  start = () => {
    this.#isDrifting = true
    // The last picture may have ended under the fingers.
    this.#isHeld = false
    this.#lastFrame = 0
    this.#wake()
    return () => {
      this.#isDrifting = false
    }
  }

  hold() {
    this.#isHeld = true
    this.#x.hold()
    this.#y.hold()
    const { x, y } = this.#place()
    const half = this.#room.side / 2
    const middle = { x: x + half, y: y + half }
    this.#held = { x: this.#x.rest, y: this.#y.rest, zoom: this.#zoom, middle }
  }

  follow({ from, dx, dy, stretch }: Movement) {
    if (this.#room.stand === 'middle') return
    const { x, y, zoom, middle } = this.#held
    if (this.#room.stand === 'drift') this.#zoom = clamp(zoom * stretch, 1, LARGEST_ZOOM)
    // Keeps the point between the fingers in place while zooming.
    const growth = this.#zoom / zoom - 1
    const { minX, maxX, minY, maxY } = this.#userBounds()
    this.#x.set(clamp(x + dx - (from.x - middle.x) * growth, minX, maxX))
    this.#y.set(clamp(y + dy - (from.y - middle.y) * growth, minY, maxY))
    this.#draw()
  }

  letGo(speed: Speed) {
    this.#isHeld = false
    const { minX, maxX, minY, maxY } = this.#userBounds()
    this.#x.letGo(speed.x, minX, maxX)
    this.#y.letGo(speed.y, minY, maxY)
    if (this.#x.isGliding || this.#y.isGliding) this.#wake()
  }

  #wake() {
    this.#stopFrames ??= eachFrame(this.#frame)
  }

  #frame = (now: number) => {
    if (this.#isDrifting && this.#drift) {
      const elapsed = this.#lastFrame ? now - this.#lastFrame : 0
      if (!this.#isHeld) this.#drift = stepDrift(this.#drift, this.#room, now, elapsed, this.#random)
      this.#lastFrame = now
    }
    this.#draw(now)
    if (this.#isDrifting || this.#x.isGliding || this.#y.isGliding) return
    this.#stopFrames?.()
    this.#stopFrames = undefined
  }

  /** The camera's position without the user's offset. */
  #own() {
    const { width, height, side, stand } = this.#room
    if (stand === 'drift' && this.#drift) return this.#drift
    return { x: (width - side) / 2, y: stand === 'top' ? 0 : (height - side) / 2 }
  }

  /** Positions at which the picture covers the whole view. */
  #bounds() {
    const { width, height, side } = this.#room
    const along = (length: number) => {
      const reach = Math.max(0, (side * this.#zoom - length) / 2)
      return [(length - side) / 2 - reach, (length - side) / 2 + reach] as const
    }
    return { x: along(width), y: along(height) }
  }

  #userBounds() {
    const own = this.#own()
    const { x, y } = this.#bounds()
    return { minX: x[0] - own.x, maxX: x[1] - own.x, minY: y[0] - own.y, maxY: y[1] - own.y }
  }

  #place(sway = { x: 0, y: 0 }) {
    const own = this.#own()
    if (this.#room.stand === 'middle') return own
    const { x, y } = this.#bounds()
    return {
      x: clamp(own.x + this.#x.value + sway.x, ...x),
      y: clamp(own.y + this.#y.value + sway.y, ...y),
    }
  }

  #draw(now?: number) {
    const { x, y } = this.#place(now && this.#isDrifting ? swayAt(now, this.#room) : undefined)
    this.#shown.x.setValue(x)
    this.#shown.y.setValue(y)
    const zoom = this.#room.stand === 'middle' ? 1 : this.#zoom
    if (zoom !== this.#shownZoom) this.#shown.zoom.setValue(zoom)
    this.#shownZoom = zoom
  }
}
