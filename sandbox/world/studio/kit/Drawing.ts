import type { Brush, Light } from './Brush'
import type { Pose } from './Pose'

/** All pictures and clips of a role come from these functions. Units: a square of 1000, feet below its lower edge. */
export interface Drawing {
  light: Light
  figure(brush: Brush, pose: Pose, outfit: number): void
  /** Far, middle and near; the lower third stays dark and plain, because words go there. */
  background(brush: Brush, outfit: number): void
  /** Middle and half side of the square that an avatar shows. */
  head: { x: number; y: number; reach: number }
  /** What else can be touched: middles and half sides of ellipses. */
  spots?: Record<string, [x: number, y: number, wide: number, high: number][]>
}
