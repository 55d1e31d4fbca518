import type { ReactNode } from 'react'
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native'
import { Palette } from '../../look/Palette'
import { type GradientFill, type GradientPoint, LinearGradient } from '../../native/views/LinearGradient'
import { DebounceButton, type DebounceButtonProps } from './DebounceButton'

/** Marks the main action of a screen. */
export const GRADIENT_BUTTON_COLORS = [Palette.accentLight, Palette.accent] as const
export const LEFT: GradientPoint = { x: 0, y: 0 }
export const RIGHT: GradientPoint = { x: 1, y: 0 }

type GradientButtonProps = Omit<DebounceButtonProps, 'style' | 'children'> &
  Pick<Partial<GradientFill>, 'colors' | 'start' | 'end'> & {
    /** Size and corners of the gradient. */
    style?: StyleProp<ViewStyle>
    children?: ReactNode
  }

export function GradientButton({
  colors = GRADIENT_BUTTON_COLORS,
  start = LEFT,
  end = RIGHT,
  style,
  children,
  ...button
}: GradientButtonProps) {
  return (
    <DebounceButton activeOpacity={0.8} meaning={button.accessibilityLabel} {...button}>
      <LinearGradient colors={colors} start={start} end={end} style={[styles.body, style]}>
        {children}
      </LinearGradient>
    </DebounceButton>
  )
}

const styles = StyleSheet.create({
  body: { alignItems: 'center', justifyContent: 'center' },
})
