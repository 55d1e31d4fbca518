import { Animated } from 'react-native'
import type { Movable, Movement, Speed } from '../../../components/camera/Fingers'
import { Gliding } from '../../../components/camera/Gliding'
import { clamp } from '../../../core/clamp'
import type { RoleGesture } from '../clips/ChatVideoScale'
import {
  backgroundReach,
  backgroundZoom,
  clampZoom,
  clipLift,
  firstZoom,
  panBounds,
  type SceneRoom,
  TILT_ROOM,
} from './roleFrame'
import type { Tilt } from './Tilt'

/** Part of the background's tilt that also moves the role, which stands nearer. */
const TILT_OF_ROLE = 0.25

/** The camera on the role: moves clip and background together, each within its own limits. */
export class RoleCamera implements Movable {
  readonly #room: SceneRoom
  readonly #x = new Gliding()
  readonly #y = new Gliding()
  #zoom = 1
  /**
   * The zoom that the user chose. It is kept even if this screen doesn't allow it; undefined means the screen's first
   * zoom.
   */
  #wanted?: number
  #held = { x: 0, y: 0, zoom: 1 }

  readonly #shown = {
    x: new Animated.Value(0),
    y: new Animated.Value(0),
    backgroundY: new Animated.Value(0),
    lift: new Animated.Value(0),
    zoom: new Animated.Value(1),
    backgroundZoom: new Animated.Value(TILT_ROOM),
  }
  /** Styles of the clip's and the background's layer. They never change, so that moving renders nothing. */
  readonly clip: { transform: object[] }
  readonly background: { transform: object[] }
  /** Style of a view that moves with the role's tilt, but not with the camera. */
  readonly tilted: { transform: object[] }

  /** `freedom` scales all movement, from 0 to 1. */
  constructor(room: SceneRoom, tilt: Pick<Tilt, 'x' | 'y'>, freedom: Animated.Value) {
    this.#room = room
    const { x, y, backgroundY, lift, zoom, backgroundZoom } = this.#shown
    const free = (way: Parameters<typeof Animated.multiply>[0]) => Animated.multiply(way, freedom)
    const scale = (zoom: Animated.Value) => Animated.add(1, free(Animated.subtract(zoom, 1)))
    this.background = {
      transform: [
        { translateX: free(Animated.add(x, tilt.x)) },
        { translateY: free(Animated.add(backgroundY, tilt.y)) },
        { scale: scale(backgroundZoom) },
      ],
    }
    const tiltX = Animated.multiply(tilt.x, TILT_OF_ROLE)
    const tiltY = Animated.multiply(tilt.y, TILT_OF_ROLE)
    this.tilted = { transform: [{ translateX: free(tiltX) }, { translateY: free(tiltY) }] }
    this.clip = {
      transform: [
        { translateX: free(Animated.add(x, tiltX)) },
        { translateY: free(Animated.add(Animated.add(y, lift), tiltY)) },
        { scale: scale(zoom) },
      ],
    }
  }

  get zoom() {
    return this.#zoom
  }

  /** Offset of the background, without the tilt. */
  get backgroundPlace() {
    return { x: this.#x.value, y: this.#onBackground(this.#y.value) }
  }

  /** The framing to be stored for the role. */
  get framing(): RoleGesture {
    return { pinchScale: this.#wanted, panX: this.#x.rest, panY: this.#y.rest }
  }

  /** Applies a stored framing except for its vertical offset: every role starts at its usual height. */
  frame({ pinchScale, panX }: Partial<RoleGesture> = {}) {
    this.place({
      pinchScale: Number.isFinite(pinchScale) ? pinchScale : undefined,
      panX: Number.isFinite(panX) ? panX! : 0,
      panY: 0,
    })
  }

  place({ pinchScale, panX, panY }: RoleGesture) {
    // Until the user zooms, portrait screens show every role unscaled.
    this.#wanted = pinchScale ?? (this.#room.isLandscape ? undefined : 1)
    this.#zoom = clampZoom(this.#room, this.#wanted ?? firstZoom(this.#room), true)
    this.#place(panX, panY)
    this.renderClip()
  }

  /** Applies the framing again, after the layout has changed. */
  fit = () => this.place(this.framing)

  hold() {
    this.#held = { x: this.#x.value, y: this.#y.value, zoom: this.#zoom }
    this.#place(this.#held.x, this.#held.y)
  }

  follow({ isPinch, dx, dy, stretch }: Movement) {
    const { x, y, zoom } = this.#held
    if (!isPinch) return this.#place(x + dx, y + dy)
    this.#wanted = this.#zoom = clampZoom(this.#room, zoom * stretch)
    this.#place(x, y)
  }

  /** Moves and zooms the role with two fingers during the touch interaction. Enlarges it in landscape, too. */
  followPair({ dx, dy, stretch }: Movement) {
    const { x, y, zoom } = this.#held
    this.#wanted = this.#zoom = clampZoom(this.#room, zoom * stretch, true)
    this.#place(x + dx, y + dy)
  }

  letGo(speed: Speed) {
    const { maxX, minY, maxY } = panBounds(this.#room, this.#zoom)
    this.#x.letGo(speed.x, -maxX, maxX)
    this.#y.letGo(speed.y, minY, maxY)
    this.#x.animate(this.#shown.x)
    this.#y.animate(this.#shown.y)
    this.#y.animate(this.#shown.backgroundY, this.#onBackground)
    this.renderClip()
  }

  /**
   * Has the clip rendered where it is. Moving it changes the native view alone, but React Native measures what it has
   * rendered, which it does at the end of a native animation.
   */
  renderClip() {
    Animated.timing(this.#shown.zoom, { toValue: this.#zoom, duration: 0, useNativeDriver: true }).start()
  }

  #onBackground = (y: number) => {
    const reach = backgroundReach(this.#room, this.#zoom)
    return clamp(y, -reach, reach)
  }

  #place(x: number, y: number) {
    const { maxX, minY, maxY } = panBounds(this.#room, this.#zoom)
    this.#x.set(clamp(x, -maxX, maxX))
    this.#y.set(clamp(y, minY, maxY))
    this.#shown.x.setValue(this.#x.rest)
    this.#shown.y.setValue(this.#y.rest)
    this.#shown.backgroundY.setValue(this.#onBackground(this.#y.rest))
    this.#shown.lift.setValue(clipLift(this.#room, this.#zoom))
    this.#shown.zoom.setValue(this.#zoom)
    this.#shown.backgroundZoom.setValue(backgroundZoom(this.#room, this.#zoom) * TILT_ROOM)
  }
}
