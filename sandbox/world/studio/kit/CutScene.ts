import type { Brush } from './Brush'
import type { Motion } from './motion'

/** A full-screen scene: the role in its second outfit, a background and a foreground. */
export interface CutScene {
  /** One part for a picture or a loop, several for a scene of several clips. All start and end in the calm pose. */
  parts: Motion[]
  /** For a picture: the time in the first part that it shows, in seconds. */
  still?: number
  /** Draws the foreground. `turn` runs from 0 to 1 with every breath, so that all parts end as they start. */
  front(brush: Brush, turn: number, seconds: number): void
}
