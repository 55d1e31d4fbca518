import { clamp } from '../../../src/core/clamp'
import type { Shift } from './movedFrame'
import { SIDE } from './Sitting'

/**
 * Seconds. Clips last a multiple of this, and start and end in the same pose, so that they can follow each other in any
 * order.
 */
export const BREATH = 2.5

/** A pose, in pixels of the clip. */
interface Bearing {
  /** Upward movement of head and shoulders. */
  rise: number
  /** Movement to the right. */
  lean: number
  /** Rotation of the head in radians. */
  tilt: number
}

interface Movement {
  breaths: number
  at(seconds: number): Partial<Bearing>
}

const wave = (turns: number) => Math.sin(2 * Math.PI * turns)
const ease = (share: number) => {
  const x = clamp(share, 0, 1)
  return x * x * (3 - 2 * x)
}
/** Returns 0 to 1: rises at `from`, stays, and has fallen back to 0 at `to`. */
const hold = (seconds: number, from: number, to: number, rise = 0.4, fall = 0.6) =>
  ease((seconds - from) / rise) * (1 - ease((seconds - to + fall) / fall))
const glance = (lean: number, tilt: number): Movement => ({
  breaths: 1,
  at: time => ({ lean: lean * hold(time, 0.2, 2.4), tilt: tilt * hold(time, 0.2, 2.4) }),
})

/** Position of the figure, in pixels of the clip. */
export interface Room {
  top: number
  left: number
  right: number
  /** True if the picture has a background, which doesn't move. */
  hasPlace: boolean
}
/** Pixels around the figure that move with it. */
const ROOM = 24

/** By clip name. */
export const MOVEMENTS: Record<string, Movement> = {
  'calm-1': { breaths: 1, at: () => ({}) },
  'calm-2': glance(-3, -0.02),
  'calm-3': glance(3, 0.022),
  'calm-4': glance(0, 0.035),
  happy: {
    breaths: 2,
    at: time => ({
      rise: 11 * Math.abs(wave(time)) * hold(time, 0.1, 2.6),
      tilt: 0.04 * wave(time / 2) * hold(time, 0.1, 4.6),
    }),
  },
  sad: {
    breaths: 2,
    at: time => ({
      rise: -10 * hold(time, 0.2, 4.8, 1.1, 1.2),
      tilt: -0.035 * hold(time, 0.4, 4.8, 1.2, 1.2),
    }),
  },
  surprised: { breaths: 1, at: time => ({ rise: 13 * hold(time, 0.05, 1.9, 0.14, 1.1) }) },
  shy: {
    breaths: 2,
    at: time => ({
      rise: -4 * hold(time, 0.2, 4.7, 0.7),
      lean: -6 * hold(time, 0.2, 4.7, 0.7) + 2 * wave(time / 1.25) * hold(time, 0.9, 4),
      tilt: -0.045 * hold(time, 0.3, 4.7, 0.8),
    }),
  },
  curious: {
    breaths: 2,
    at: time => ({
      rise: 5 * hold(time, 0.2, 4.7),
      lean: 5 * hold(time, 0.2, 2.4) - 4 * hold(time, 2.4, 4.8),
      tilt: 0.05 * hold(time, 0.2, 2.5) - 0.04 * hold(time, 2.5, 4.8),
    }),
  },
}

/** Returns the shift that makes the figure breathe and perform the movement at this time. */
export function moving({ top, left, right, hasPlace }: Room, { at }: Movement, seconds: number): Shift {
  const turn = seconds / BREATH
  const breath = (1 - Math.cos(2 * Math.PI * turn)) / 2
  const { rise = 0, lean = 0, tilt = 0 } = at(seconds)
  const [middle, neck] = [(left + right) / 2, top + 0.42 * (SIDE - top)]
  return y => {
    const height = clamp((SIDE - y) / (SIDE - top), 0, 1)
    // Breathing widens the chest only, tilting rotates the head only.
    const chest = 0.02 * breath * Math.exp(-(((height - 0.45) / 0.18) ** 2))
    const head = tilt * ease((height - 0.4) / 0.25)
    const across = head * (y - neck) - (lean + 2.6 * wave(turn)) * height ** 2
    const up = (rise + 4 * breath) * height ** 0.8
    // Blends the movement out towards the background.
    const over = hasPlace ? ease((y - top + ROOM) / ROOM) : 1
    const isBeside = (place: number) => place < left - ROOM || place > right + ROOM
    return x => {
      const aside = (x % SIDE) - middle
      if (y < top - ROOM || isBeside(x % SIDE)) return [0, 0]
      const part = hasPlace ? over * (1 - ease((2.4 * Math.abs(aside)) / (right - left) - 0.4)) : 1
      return [part * (across - chest * aside), part * (up - head * aside)]
    }
  }
}
