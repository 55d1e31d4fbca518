import type { CameraRoom } from '../../../components/camera/DriftingCamera'
import { OVERSIZE } from '../../../components/camera/drift'
import type { SceneRoom } from './roleFrame'

/**
 * How the cut-scene is shown: upright a camera drifts over it, lying it can be moved up and down, and over an open
 * composer its middle fills the room that is left. `covered` is how much of the screen the composer takes.
 */
export function cgStage(room: SceneRoom, covered: number): CameraRoom {
  const { width, height, longSide, isLandscape } = room
  if (isLandscape) return { width, height, side: longSide, stand: 'top' }
  const side = OVERSIZE * height
  if (covered <= 0) return { width, height, side, stand: 'drift' }
  return { width, height: Math.max(0, height - covered), side, stand: 'middle' }
}

/**
 * The medium lies whole in the stage's square. So much larger it covers the square, or the room above a composer.
 * `ratio` is its width by its height.
 */
export function coverScale({ width, height, side, stand }: CameraRoom, ratio: number) {
  if (stand !== 'middle') return Math.max(ratio, 1 / ratio)
  return Math.max(width / (side * Math.min(ratio, 1)), height / (side * Math.min(1 / ratio, 1)))
}
