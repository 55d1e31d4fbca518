import { BlurView as Glass } from 'expo-blur'
import type { ViewProps } from 'react-native'

export type BlurViewProps = ViewProps & {
  blurType: 'light' | 'dark'
  /** How much: a few points for frosted glass, 20 and more until nothing can be told apart. */
  blurAmount?: number
}

/** The host counts from 1 to 100. */
const INTENSITY_PER_AMOUNT = 3

/**
 * Frosted glass over what lies behind. Android draws a film of the same lightness, because its blur needs to know the
 * view behind.
 */
export function BlurView({ blurType, blurAmount = 10, ...view }: BlurViewProps) {
  return <Glass {...view} tint={blurType} intensity={Math.min(100, blurAmount * INTENSITY_PER_AMOUNT)} />
}
