import type { Brush, Light } from './Brush'
import type { Pose } from './Pose'

/**
 * The functions that draw all pictures and clips of a role, in a square of 1000 units. The feet are below its lower
 * edge.
 */
export interface Drawing {
  light: Light
  figure(brush: Brush, pose: Pose, outfit: number): void
  /** Draws the background. Its lower third stays dark and plain, because the app shows text there. */
  background(brush: Brush, outfit: number): void
  /** Centre and half width of the square that the avatar shows. */
  head: { x: number; y: number; reach: number }
  /** Further parts that can be touched, as ellipses: centre, half width, half height. */
  spots?: Record<string, [x: number, y: number, wide: number, high: number][]>
}
