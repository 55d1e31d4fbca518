import { BlurView as Glass } from 'expo-blur'
import type { ViewProps } from 'react-native'

export type BlurViewProps = ViewProps & {
  blurType: 'light' | 'dark'
  /** Strength: a few points look like frosted glass, and from 20 on nothing can be recognised. */
  blurAmount?: number
}

/** The native view has a scale from 1 to 100. */
const INTENSITY_PER_AMOUNT = 3

/**
 * Blurs what lies behind. Android only draws a film of the same brightness, because its blur needs a reference to the
 * view behind.
 */
export function BlurView({ blurType, blurAmount = 10, ...view }: BlurViewProps) {
  return <Glass {...view} tint={blurType} intensity={Math.min(100, blurAmount * INTENSITY_PER_AMOUNT)} />
}
