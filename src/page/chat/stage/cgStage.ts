import type { CameraRoom } from '../../../components/camera/DriftingCamera'
import { OVERSIZE } from '../../../components/camera/drift'
import type { SceneRoom } from './roleFrame'

/**
 * Returns how the cut-scene is shown: in portrait a camera drifts over it, in landscape it can be moved up and down,
 * and over an open composer its middle fills the remaining space. `covered` is the height that the composer takes.
 */
export function cgStage(room: SceneRoom, covered: number): CameraRoom {
  const { width, height, longSide, isLandscape } = room
  if (isLandscape) return { width, height, side: longSide, stand: 'top' }
  const side = OVERSIZE * height
  if (covered <= 0) return { width, height, side, stand: 'drift' }
  return { width, height: Math.max(0, height - covered), side, stand: 'middle' }
}

/**
 * Returns the scale at which a medium that fits into the stage's square covers the square, or the space above a
 * composer. `ratio` is its width divided by its height.
 */
export function coverScale({ width, height, side, stand }: CameraRoom, ratio: number) {
  if (stand !== 'middle') return Math.max(ratio, 1 / ratio)
  return Math.max(width / (side * Math.min(ratio, 1)), height / (side * Math.min(1 / ratio, 1)))
}
