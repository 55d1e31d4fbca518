import type { Brush } from './Brush'
import type { Motion } from './motion'

/** A moment of a role's life that fills the whole screen: its second outfit, its background, and something near the eye. */
export interface CutScene {
  /** One for a picture or a loop, several for a scene in parts. All begin and end in the calm pose. */
  parts: Motion[]
  /** For a picture: the second of the first part that it shows. */
  still?: number
  /** What lies nearer than the figure. `turn` runs from 0 to 1 with every breath, so that the ends of all parts meet. */
  front(brush: Brush, turn: number, seconds: number): void
}
