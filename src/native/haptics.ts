import { NativeModules, Vibration } from 'react-native'
import { createLog } from '../core/log'
import { isIOS } from './platform'

const log = createLog('HapticModule')

export type HapticPattern =
  'contact_ordinary' | 'contact_hotspot' | 'stroke_ordinary' | 'stroke_hotspot' | 'achievement'

/** Each system has its own words for a pulse. Times in milliseconds, strengths from 0 to 1. */
type HapticPulse =
  | { type: 'hapticTransient'; startMs: number; intensity: number; sharpness: number }
  | { primitive: 'PRIMITIVE_LOW_TICK'; logicalStartMs: number; scale: number }

export type HapticPatterns = Record<HapticPattern, HapticPulse[]>

/** What the motor has done lately, for testers. */
interface HapticDiagnostics {
  gesture?: string
  achievement?: string
  prepare?: string
  engine?: boolean
  wanted?: boolean
  supports?: boolean
  gestureAgeMs?: number
}

/** The motor while the role is touched. On a host without it nothing is felt. */
export interface InteractionHaptics {
  /** So far a finger may travel before it strokes, in points. */
  readonly touchSlop?: number
  /** Loads the patterns and wakes the motor. */
  prepare(patterns: HapticPatterns): void
  /** Plays the kind's pattern, unless the touch of that time is older than `longestAge` by then. */
  gesture(kind: 'contact' | 'stroke', isHotspot: boolean, time: number, longestAge: number): void
  achievement(withoutStart: boolean): void
  /** Ends what plays or waits. */
  stop(): void
  diagnostics(): Promise<HapticDiagnostics | null>
}

export interface Haptics {
  /** A light tick under the finger: something was picked up or taken. */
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

/** Without a motor, or with one that fails, the rest goes on as it is. */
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
