import { CALM, type Pose } from './Pose'

/**
 * Duration of a breath in seconds. Clips last a multiple of it, and breath, tail and lamp never stop moving: so clips
 * can follow each other in any order without a visible seam.
 */
export const BREATH = 2.5

/** A movement that is added to the breathing figure; `at` gets the time in seconds. */
export interface Motion {
  breaths: number
  at(seconds: number): Partial<Pose>
}

const wave = (turns: number) => Math.sin(2 * Math.PI * turns)

/** Returns the pose of the breathing figure without a movement. */
function breathing(seconds: number): Pose {
  const turn = seconds / BREATH
  return {
    ...CALM,
    breath: (1 - Math.cos(2 * Math.PI * turn)) / 2,
    sway: wave(turn),
    late: wave(turn - 0.14),
    flicker: wave(turn * 3) * 0.6 + wave(turn * 7) * 0.4,
  }
}

export function poseAt(motion: Motion, seconds: number): Pose {
  const rest = breathing(seconds)
  const added = motion.at(seconds)
  const pose = { ...rest }
  for (const [key, value] of Object.entries(added) as [keyof Pose, number][])
    pose[key] = key === 'open' ? value : rest[key] + value
  return pose
}

const ease = (share: number) => {
  const x = Math.min(1, Math.max(0, share))
  return x * x * (3 - 2 * x)
}

/** Returns 0 to 1: rises smoothly at `from`, stays, and has fallen back to 0 at `to`. */
export const hold = (seconds: number, from: number, to: number, rise = 0.35, fall = 0.55) =>
  ease((seconds - from) / rise) * (1 - ease((seconds - to + fall) / fall))

/** Returns the factor for the eyes' opening, which is 0 during a blink at each of the moments. */
export function blink(seconds: number, ...moments: number[]): number {
  const shut = moments.map(moment => Math.max(0, 1 - Math.abs(seconds - moment) / 0.1))
  return 1 - ease(Math.max(0, ...shut) * 1.25)
}

const calm = (at: Motion['at']): Motion => ({ breaths: 1, at })

/** The clips that every role has. Expressions return to the calm pose. */
export const MOTIONS = {
  'calm-1': calm(t => ({ open: blink(t, 1.1) })),
  'calm-2': calm(t => {
    const glance = hold(t, 0.3, 2.2, 0.3, 0.4)
    return { open: blink(t, 0.4, 2), lookX: -0.8 * glance, lookY: 0.3 * glance, tilt: -1.6 * glance }
  }),
  'calm-3': calm(t => {
    const listen = hold(t, 0.5, 2.3, 0.5, 0.7)
    return { tilt: 2.6 * listen, ears: 0.7 * hold(t, 0.7, 1.3, 0.12, 0.3), lookY: -0.2 * listen }
  }),
  'calm-4': calm(t => {
    const warm = hold(t, 0.15, 2.4, 0.7, 0.8)
    return { gesture: warm, joy: 0.35 * warm, brow: 0.3 * warm, open: blink(t, 0.35), lookX: -0.5 * warm }
  }),
  happy: {
    breaths: 2,
    at(t) {
      const joy = hold(t, 0.1, 4.8, 0.3, 0.8)
      const bounce = joy * Math.abs(wave(t / 1.25)) * hold(t, 0.1, 2.9, 0.2, 0.8)
      const laugh = hold(t, 0.35, 2.6, 0.18, 0.3)
      return {
        joy,
        open: 1 - laugh * 0.97,
        brow: 0.7 * joy,
        mouth: 0.75 * hold(t, 0.2, 3.4, 0.2, 0.5),
        ears: 0.8 * joy,
        lift: 9 * bounce,
        shoulders: 0.7 * bounce + 0.2 * joy,
        tilt: 2.4 * joy * wave(t / 2.5),
        blush: 0.7 * joy,
        gesture: 0.5 * joy,
      }
    },
  },
  sad: {
    breaths: 2,
    at(t) {
      const low = hold(t, 0.2, 4.9, 0.8, 1.1)
      return {
        joy: -low,
        open: (1 - 0.26 * low) * blink(t, 1.6, 3.3),
        ears: -low,
        shoulders: -0.8 * low,
        lift: -9 * low,
        tilt: -3 * low,
        lookY: 0.55 * low,
        lookX: -0.25 * hold(t, 1.6, 3.6, 0.5, 0.6),
      }
    },
  },
  surprised: {
    breaths: 1,
    at(t) {
      const start = hold(t, 0.05, 2.35, 0.14, 0.7)
      return {
        open: (1 + 0.5 * start) * blink(t, 1.45),
        brow: start,
        mouth: 0.55 * hold(t, 0.1, 1.9, 0.14, 0.4),
        ears: start,
        lift: 11 * start,
        shoulders: 0.9 * start,
      }
    },
  },
  shy: {
    breaths: 2,
    at(t) {
      const shy = hold(t, 0.15, 4.8, 0.5, 0.9)
      const away = hold(t, 0.4, 3.2, 0.4, 0.6)
      return {
        blush: 1.3 * shy,
        joy: 0.45 * shy,
        lookX: 0.9 * away,
        lookY: 0.5 * away,
        tilt: 4.5 * shy,
        lift: -5 * shy,
        shoulders: 0.6 * shy,
        ears: -0.35 * shy,
        open: blink(t, 0.45, 3, 3.3),
      }
    },
  },
  curious: {
    breaths: 2,
    at(t) {
      const wonder = hold(t, 0.1, 4.8, 0.45, 0.8)
      const think = hold(t, 0.5, 2.8, 0.4, 0.5)
      return {
        tilt: -6 * wonder,
        brow: 0.8 * wonder,
        ears: 0.8 * wonder,
        lookX: 0.6 * think,
        lookY: -0.9 * think,
        open: (1 + 0.12 * wonder) * blink(t, 0.55, 2.75),
      }
    },
  },
  /** Reaction to a stroke on the head. */
  petted: {
    breaths: 2,
    at(t) {
      const bliss = hold(t, 0.1, 4.8, 0.35, 0.9)
      return {
        joy: 0.85 * bliss,
        open: 1 - 0.97 * hold(t, 0.2, 4, 0.25, 0.5),
        tilt: 5 * bliss * wave(t / 2.5),
        lift: -8 * bliss,
        ears: -0.45 * bliss,
        shoulders: 0.4 * bliss,
        blush: 1.1 * bliss,
      }
    },
  },
  /** Reaction to a touch of the lamp. */
  shining: {
    breaths: 1,
    at(t) {
      const high = hold(t, 0.05, 2.4, 0.3, 0.8)
      return {
        gesture: 1.5 * high,
        joy: 0.4 * high,
        mouth: 0.5 * hold(t, 0.2, 1.7, 0.2, 0.4),
        brow: 0.8 * high,
        ears: 0.6 * high,
        lookX: -0.8 * high,
        lookY: -0.3 * high,
        open: blink(t, 1.9),
      }
    },
  },
} satisfies Record<string, Motion>
export type ClipName = keyof typeof MOTIONS
