import { type ReactNode, useState } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { isAndroid } from '../native/platform'
import { type SheetInsets, SheetInsetsView } from '../native/SheetInsetsView'
import { safeArea } from '../native/safeArea'
import { getAndroidNavigationBarInset } from './getAndroidNavigationBarInset'
import { SafeArea } from './SafeArea'

interface SafeAreaOverlayProps {
  contentStyle?: StyleProp<ViewStyle>
  /** Keeps clear of Android's bars too. */
  includeAndroidInsets?: boolean
  children?: ReactNode
}

/** Lies over a screen, inside the safe area; touches beside its content reach what is below. */
export function SafeAreaOverlay({
  contentStyle,
  includeAndroidInsets = false,
  children,
}: SafeAreaOverlayProps) {
  const [margins, watch] = useAndroidMargins(includeAndroidInsets)
  return (
    <SafeArea style={[StyleSheet.absoluteFill, styles.passing]}>
      {watch}
      <View style={[styles.content, styles.passing, margins, contentStyle]}>{children}</View>
    </SafeArea>
  )
}

interface SafeAreaFooterProps {
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** Stands at the lower end of a screen, above home bar or navigation bar. */
export function SafeAreaFooter({ style, children }: SafeAreaFooterProps) {
  const [margins, watch] = useAndroidMargins(true)
  return (
    <SafeArea edges={['bottom', 'left', 'right']} style={style}>
      {watch}
      <View style={margins && { ...margins, marginTop: 0 }}>{children}</View>
    </SafeArea>
  )
}

/** The room that Android's bars need, and the view that tells it; before its first word, what the script can tell. */
function useAndroidMargins(isWanted: boolean) {
  const [insets, setInsets] = useState<SheetInsets>()
  if (!isAndroid || !isWanted) return []
  const margins = {
    marginTop: insets?.top ?? safeArea.getInsets().top,
    marginBottom: insets?.bottom ?? getAndroidNavigationBarInset(),
    marginLeft: insets?.left ?? 0,
    marginRight: insets?.right ?? 0,
  }
  return [margins, <SheetInsetsView key="insets" onSheetInsetsChange={setInsets} />] as const
}

const styles = StyleSheet.create({
  passing: { pointerEvents: 'box-none' },
  content: { flex: 1 },
})
