import { Animated } from 'react-native'
import type { Movable, Movement } from '../../../components/camera/Fingers'
import { clamp } from '../../../core/clamp'
import type { Size } from '../../../core/geometry'

interface Pose {
  zoom: number
  x: number
  y: number
}

/** The scene is slightly larger than the figure's canvas, so that its edges never show. */
const SCENE_ZOOM = 1.1
/** Limits of the zoom in portrait. */
const SMALLEST = 5 / 6
const LARGEST = 1.5
/** How far the figure can be dragged below the screen, as a fraction of its canvas. */
const SINKS = 0.3

/** Returns the allowed pose nearest to `wish`, and the transforms of figure and scene for it. */
export function standing({ width, height }: Size, canvas: number, wish: Pose) {
  const isLandscape = width > height
  const zoom = isLandscape ? clamp(wish.zoom, height / canvas, 1) : clamp(wish.zoom, SMALLEST, LARGEST)
  // In portrait the scene grows with the figure, but never shrinks.
  const sceneZoom = isLandscape ? 1 : Math.max(1, zoom)
  const aside = Math.max(0, (canvas * (isLandscape ? zoom : sceneZoom) - width) / 2)
  const over = Math.max(0, (canvas * sceneZoom - height) / 2)
  const x = clamp(wish.x, -aside, aside)
  const y = isLandscape ? 0 : clamp(wish.y, -over, SINKS * canvas * zoom)
  const base = isLandscape
    ? (height * (zoom - 1)) / 2
    : (height * (1 - zoom)) / 2 + (canvas * sceneZoom - height) / 2
  return {
    pose: { zoom, x, y },
    figure: { scale: zoom, x, y: base + y },
    scene: { scale: SCENE_ZOOM * sceneZoom, x, y: clamp(y, -over, over) },
  }
}

/** Moves and scales the figure by touch. Uses animated values, so that nothing renders again meanwhile. */
export class Figure implements Movable {
  readonly #mayMove: () => boolean
  #size: Size = { width: 0, height: 0 }
  #canvas = 0
  #pose: Pose = { zoom: 1, x: 0, y: 0 }
  #held = this.#pose
  readonly #shown = {
    figure: { scale: new Animated.Value(1), x: new Animated.Value(0), y: new Animated.Value(0) },
    scene: { scale: new Animated.Value(SCENE_ZOOM), x: new Animated.Value(0), y: new Animated.Value(0) },
  }
  readonly transforms = { figure: this.#transform('figure'), scene: this.#transform('scene') }

  constructor(mayMove: () => boolean) {
    this.#mayMove = mayMove
  }

  #transform(part: 'figure' | 'scene') {
    const { scale, x, y } = this.#shown[part]
    return [{ translateX: x }, { translateY: y }, { scale }]
  }

  /** @param canvas side of the square that contains the figure */
  fit(size: Size, canvas: number) {
    this.#size = size
    this.#canvas = canvas
    this.#stand(this.#pose)
  }

  wants = () => this.#mayMove()

  hold() {
    this.#held = this.#pose
  }

  follow({ isPinch, dx, dy, stretch }: Movement) {
    if (!this.#mayMove()) return
    const { zoom, x, y } = this.#held
    this.#stand(isPinch ? { ...this.#pose, zoom: zoom * stretch } : { zoom, x: x + dx, y: y + dy })
  }

  letGo() {}

  #stand(wish: Pose) {
    if (!this.#size.width || !this.#size.height) return
    const { pose, ...places } = standing(this.#size, this.#canvas, wish)
    this.#pose = pose
    for (const part of ['figure', 'scene'] as const) {
      this.#shown[part].scale.setValue(places[part].scale)
      this.#shown[part].x.setValue(places[part].x)
      this.#shown[part].y.setValue(places[part].y)
    }
  }
}
