/** A figure's pose. Every clip starts and ends in `CALM`. */
export interface Pose {
  /** 0 breathed out, 1 breathed in. */
  breath: number
  /** Slow swinging of hanging or floating things (tail, lamp, hair), -1 to 1. `late` is the same with a delay. */
  sway: number
  late: number
  /** Flicker of the lamp, -1 to 1. */
  flicker: number
  /** Eyelids: 1 open, 0 closed; above 1 wide with surprise. */
  open: number
  /** 1 smiling eyes, -1 close to tears. */
  joy: number
  /** Brows: 1 up, -1 drawn together. */
  brow: number
  /** Mouth: 0 closed, 1 open. */
  mouth: number
  /** Where the eyes look, -1 to 1. */
  lookX: number
  lookY: number
  /** Head: tilt in degrees, lift in units. */
  tilt: number
  lift: number
  /** Ears, or what a role has in their place: 1 pricked, -1 hanging. */
  ears: number
  /** Shoulders: 1 raised, -1 low. */
  shoulders: number
  blush: number
  /** The role's own gesture, 0 to 1. */
  gesture: number
}

export const CALM: Pose = {
  breath: 0,
  sway: 0,
  late: 0,
  flicker: 0,
  open: 1,
  joy: 0,
  brow: 0,
  mouth: 0,
  lookX: 0,
  lookY: 0,
  tilt: 0,
  lift: 0,
  ears: 0,
  shoulders: 0,
  blush: 0,
  gesture: 0,
}
