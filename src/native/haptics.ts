import { NativeModules, Vibration } from 'react-native'
import { createLog } from '../core/log'
import { isIOS } from './platform'

const log = createLog('HapticModule')

export type HapticPattern =
  'contact_ordinary' | 'contact_hotspot' | 'stroke_ordinary' | 'stroke_hotspot' | 'achievement'

/** A pulse in the system's own format. Times in milliseconds, strengths from 0 to 1. */
type HapticPulse =
  | { type: 'hapticTransient'; startMs: number; intensity: number; sharpness: number }
  | { primitive: 'PRIMITIVE_LOW_TICK'; logicalStartMs: number; scale: number }

export type HapticPatterns = Record<HapticPattern, HapticPulse[]>

/** Recent activity of the motor, for testers. */
interface HapticDiagnostics {
  gesture?: string
  achievement?: string
  prepare?: string
  engine?: boolean
  wanted?: boolean
  supports?: boolean
  gestureAgeMs?: number
}

/** Haptics for touches on the role. On a host without a motor nothing happens. */
export interface InteractionHaptics {
  /** Distance in points from which a moving finger counts as stroking. */
  readonly touchSlop?: number
  /** Loads the patterns and prepares the motor. */
  prepare(patterns: HapticPatterns): void
  /** Plays the pattern for this kind of touch, unless the touch is older than `longestAge` milliseconds by then. */
  gesture(kind: 'contact' | 'stroke', isHotspot: boolean, time: number, longestAge: number): void
  /** Plays "achievement", without its first pulse if another was felt just before. */
  achievement(withoutStart: boolean): void
  /** Cancels the pulses that are playing or waiting. */
  stop(): void
  diagnostics(): Promise<HapticDiagnostics | null>
}

export interface Haptics {
  /** A light tick, for instance when something was picked up. */
  impactLight(): void
}

export const HapticModule: Haptics = {
  impactLight() {
    try {
      if (isIOS) NativeModules.KuvoHapticModule?.impactLight?.()
      else Vibration.vibrate(10)
    } catch (error) {
      log.error('no tick', { error })
    }
  },
}

const motor = isIOS ? NativeModules.KuvoHapticModule : NativeModules.KuvoInteractionHapticsModule

/** Missing or failing haptics are ignored: everything else works without them. */
function ask(method: string, ...words: unknown[]) {
  try {
    return motor?.[method]?.(...words)
  } catch (error) {
    log.warn('no pulse', { method, error })
  }
}

export const interactionHaptics: InteractionHaptics = {
  touchSlop: Number(motor?.touchSlop) || undefined,
  prepare: patterns => ask('prepareInteraction', patterns),
  gesture: (...touch) => ask('playInteractionGesture', ...touch),
  achievement: withoutStart => ask('playInteractionAchievement', withoutStart),
  stop: () => ask('stopInteraction'),
  diagnostics: async () => (await ask('getInteractionDiagnostics')) ?? null,
}
