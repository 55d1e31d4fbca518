import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { PIXEL, responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'

interface ListCardProps {
  /**
   * In a long list each row draws its own part of the card: the first one has the upper rounded corners, the last one
   * the lower.
   */
  isFirst?: boolean
  isLast?: boolean
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** The translucent card behind a group of rows. */
export function ListCard({ isFirst = true, isLast = true, style, children }: ListCardProps) {
  return (
    <View style={[styles.card, isFirst && styles.top, isLast && styles.bottom, style]}>
      <View style={isFirst && styles.lineless}>{children}</View>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  card: { overflow: 'hidden', backgroundColor: Palette.glass },
  top: { borderTopLeftRadius: W(24), borderTopRightRadius: W(24) },
  bottom: { borderBottomLeftRadius: W(24), borderBottomRightRadius: W(24) },
  /** Each row draws the line above itself: this clips the first one's. */
  lineless: { marginTop: -PIXEL },
}))
