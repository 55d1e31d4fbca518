import type { ReactNode } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { isAndroid } from '../../native/platform'
import type { Insets } from '../../native/safeArea'
import { type Edge, SafeArea } from './SafeArea'
import { useAndroidInsets } from './useAndroidInsets'

/** None on Android: there the insets come from `useAndroidInsets`, and would be added twice. */
const edgesOf = (...edges: Edge[]) => (isAndroid ? [] : edges)

interface SafeAreaOverlayProps {
  contentStyle?: StyleProp<ViewStyle>
  /** Also leaves room for Android's system bars. */
  includeAndroidInsets?: boolean
  children?: ReactNode
}

/** A layer above a screen, inside the safe area. Touches beside its content reach the screen. */
export function SafeAreaOverlay({
  contentStyle,
  includeAndroidInsets = false,
  children,
}: SafeAreaOverlayProps) {
  const { insets, watch } = useAndroidInsets(includeAndroidInsets)
  return (
    <SafeArea
      edges={edgesOf('top', 'bottom', 'left', 'right')}
      style={[StyleSheet.absoluteFill, styles.passing]}
    >
      {watch}
      <View style={[styles.content, styles.passing, insets && margins(insets), contentStyle]}>
        {children}
      </View>
    </SafeArea>
  )
}

interface SafeAreaFooterProps {
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** A bar at the lower end of a screen, above the home bar or navigation bar. */
export function SafeAreaFooter({ style, children }: SafeAreaFooterProps) {
  const { insets, watch } = useAndroidInsets()
  return (
    <SafeArea edges={edgesOf('bottom', 'left', 'right')} style={style}>
      {watch}
      <View style={insets && margins({ ...insets, top: 0 })}>{children}</View>
    </SafeArea>
  )
}

/** A bar at the upper end of a screen. Adds only Android's insets at the sides; its content does the rest. */
export function SafeAreaHeader({ style, children }: SafeAreaFooterProps) {
  const { insets, watch } = useAndroidInsets()
  return (
    <View style={style}>
      {watch}
      <View style={insets && margins({ ...insets, top: 0, bottom: 0 })}>{children}</View>
    </View>
  )
}

const margins = ({ top, bottom, left, right }: Insets) => ({
  marginTop: top,
  marginBottom: bottom,
  marginLeft: left,
  marginRight: right,
})

const styles = StyleSheet.create({
  passing: { pointerEvents: 'box-none' },
  content: { flex: 1 },
})
