/** How a figure holds itself in one moment. `CALM` is the pose in which every clip begins and ends. */
export interface Pose {
  /** 0 breathed out, 1 breathed in. */
  breath: number
  /** Slow swinging of what hangs or floats (tail, lamp, hair), -1 to 1; the same a little later. */
  sway: number
  late: number
  /** Restless light, -1 to 1. */
  flicker: number
  /** Eyelids: 1 open, 0 closed; above 1 wide with surprise. */
  open: number
  /** 1 smiles with the eyes, -1 is near to tears. */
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
  /** Ears or what stands for them: 1 pricked, -1 hanging. */
  ears: number
  /** Shoulders: 1 raised, -1 low. */
  shoulders: number
  blush: number
  /** The gesture that only this role has, 0 to 1. */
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
