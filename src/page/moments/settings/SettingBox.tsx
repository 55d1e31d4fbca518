import type { ReactNode } from 'react'
import { View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'

/** A titled radio group. */
export const SettingBox = ({
  title,
  note,
  children,
}: {
  title: string
  note: string
  children: ReactNode
}) => (
  <View style={styles.box}>
    <Text role="heading" style={styles.title}>
      {title}
    </Text>
    <Text style={styles.note}>{note}</Text>
    <View role="radiogroup" accessibilityLabel={title} style={styles.options}>
      {children}
    </View>
  </View>
)

const styles = responsiveStyles(() => ({
  box: { padding: W(28), borderRadius: W(32), backgroundColor: alpha(Palette.card, 0.86) },
  title: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  note: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  options: { marginTop: W(20), gap: W(16) },
}))
