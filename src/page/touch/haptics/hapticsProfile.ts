import type { HapticPattern, HapticPatterns } from '../../../native/haptics'
import { isIOS } from '../../../native/platform'

/** Strengths of haptics that the user can choose, as they are stored. */
export const INTERACTION_HAPTIC_MODES = ['gentle', 'less', 'off'] as const
export type HapticMode = (typeof INTERACTION_HAPTIC_MODES)[number]
export const INTERACTION_HAPTIC_STORAGE_KEY = 'interaction_haptic_mode_v1'

/** Factor for all strengths in the mode "less". */
const SOFTER = 0.65

/** Starts in milliseconds; intensity and sharpness from 0 to 1. */
const IOS_PULSES: Record<HapticPattern, [start: number, intensity: number, sharpness: number][]> = {
  contact_ordinary: [[0, 0.44, 0.2]],
  contact_hotspot: [[0, 0.62, 0.24]],
  stroke_ordinary: [[0, 0.42, 0.12]],
  stroke_hotspot: [[0, 0.48, 0.14]],
  achievement: [
    [0, 0.38, 0.14],
    [230, 0.7, 0.24],
  ],
}
const ANDROID_PULSES: Record<HapticPattern, [start: number, scale: number][]> = {
  contact_ordinary: [[0, 0.25]],
  contact_hotspot: [[0, 0.35]],
  stroke_ordinary: [[0, 0.14]],
  stroke_hotspot: [[0, 0.2]],
  achievement: [
    [0, 0.25],
    [230, 0.5],
  ],
}

const mapped = <From, To>(table: Record<HapticPattern, From[]>, pulse: (from: From) => To) =>
  Object.fromEntries(Object.entries(table).map(([name, pulses]) => [name, pulses.map(pulse)])) as Record<
    HapticPattern,
    To[]
  >

/** Returns the pulses that the phone's motor plays in this mode. */
export function patternsForMode(mode: HapticMode, onIOS = isIOS): HapticPatterns {
  const strength = mode === 'less' ? SOFTER : 1
  return onIOS
    ? mapped(IOS_PULSES, ([startMs, intensity, sharpness]) => ({
        type: 'hapticTransient' as const,
        startMs,
        intensity: intensity * strength,
        sharpness,
      }))
    : mapped(ANDROID_PULSES, ([logicalStartMs, scale]) => ({
        primitive: 'PRIMITIVE_LOW_TICK' as const,
        logicalStartMs,
        scale: scale * strength,
      }))
}
