import type { ReactNode } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { GradientText } from '../../../components/GradientText'
import { LabelTag } from '../../../components/LabelTag'
import { W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { responsiveStyles } from '../../../look/responsiveStyles'
import { useLayoutScaleWidth } from '../../../look/useLayoutScaleWidth'

/** A pane through which the role's colour shines. */
export function Glass({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  useLayoutScaleWidth()
  return <View style={[styles.glass, style]}>{children}</View>
}

/** What the panes below are about, and a word on it. */
export function PartTitle({ title, tag }: { title: string; tag?: string }) {
  useLayoutScaleWidth()
  return (
    <View style={styles.title}>
      <GradientText active text={title} colors={LIT} />
      {!!tag && <LabelTag numberOfLines={2} text={tag} containerStyle={styles.tag} />}
    </View>
  )
}

// Nearly white at its end: on a role's colour the letters would lose their feet.
const LIT = [Palette.text, Palette.accentText]

const styles = responsiveStyles(() =>
  StyleSheet.create({
    glass: { padding: W(24), borderRadius: W(24), backgroundColor: alpha(Palette.light, 0.1) },
    title: { marginTop: W(36), marginBottom: W(20), flexDirection: 'row', alignItems: 'center', gap: W(16) },
    tag: { flexShrink: 1, maxWidth: W(460), alignSelf: 'center' },
  }),
)
