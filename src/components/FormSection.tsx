import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../look/LayoutScale'
import { alpha, Palette } from '../look/Palette'
import { Text } from './basic/Text'

interface FormSectionProps {
  title?: string
  /** Shown after the title. */
  headerRightNode?: ReactNode
  style?: StyleProp<ViewStyle>
  contentStyle?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** A titled panel around the rows of a form. */
export function FormSection({ title, headerRightNode, style, contentStyle, children }: FormSectionProps) {
  return (
    <View style={[styles.section, style]}>
      {title ? (
        <View style={styles.header}>
          <Text style={styles.title}>{title}</Text>
          {headerRightNode}
        </View>
      ) : null}
      <View style={[styles.panel, contentStyle]}>{children}</View>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  section: { marginHorizontal: W(42), marginTop: W(30) },
  header: { flexDirection: 'row', alignItems: 'center' },
  title: { fontSize: W(28), lineHeight: W(41), fontWeight: '400', color: Palette.text },
  panel: {
    width: '100%',
    marginTop: W(20),
    paddingHorizontal: W(33),
    paddingBottom: W(32),
    borderRadius: W(40),
    borderWidth: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    borderColor: alpha(Palette.light, 0.1),
    backgroundColor: Palette.card,
  },
}))
