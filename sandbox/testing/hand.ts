import type { OutfitSlot, PicturePoint } from '../../src/page/touch/OutfitPack'

interface Step {
  kind: 'down' | 'move' | 'up'
  /** Relative to the role's picture, 0 to 1. */
  point: PicturePoint
  /** Milliseconds until the next step. */
  lasts: number
}

/** Yields the touches of the gesture that an outfit's part reacts to: taps, strokes or a lift, from its centre. */
export function* gestureFor({ regions, gesture }: OutfitSlot): Generator<Step> {
  const corners = regions[0]!
  const middle = ([0, 1] as const).map(
    axis => corners.reduce((sum, corner) => sum + corner[axis], 0) / corners.length,
  ) as PicturePoint
  const at = (x = 0, y = 0): PicturePoint => [middle[0] + x, middle[1] + y]
  if (gesture.kind === 'poke') {
    for (let tap = 0; tap < gesture.count; tap++) {
      yield { kind: 'down', point: at(), lasts: 50 }
      yield { kind: 'up', point: at(), lasts: 100 }
    }
    return
  }
  const path =
    gesture.kind === 'lift'
      ? Array.from({ length: 8 }, (_, step) => at(0, (-1.2 * gesture.distance * (step + 1)) / 8))
      : Array.from({ length: gesture.durationMs / 20 }, (_, step) => at(0.03 * Math.sin(step / 2)))
  yield { kind: 'down', point: at(), lasts: 30 }
  for (const point of path) yield { kind: 'move', point, lasts: 30 }
  yield { kind: 'up', point: path.at(-1)!, lasts: 0 }
}
