import { View } from 'react-native'
import { Button, type ButtonProps } from '../../components/buttons/Button'
import { bottomSapce, responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'

interface BottomButtonBarProps {
  btns: readonly ButtonProps[]
  layout?: 'vertical' | 'horizontal'
  /** Adds a white background and the bottom safe area, for a bar at the lower edge of a page. */
  isBottom?: boolean
  /** The page around the bar already respects the bottom safe area. */
  withoutBottomSpace?: boolean
}

export function BottomButtonBar({
  btns,
  layout = 'vertical',
  isBottom = false,
  withoutBottomSpace = false,
}: BottomButtonBarProps) {
  const isRow = layout === 'horizontal'
  const edge = { paddingBottom: W(40) + (withoutBottomSpace ? 0 : bottomSapce()) }
  return (
    <View style={[isRow ? styles.row : styles.column, isBottom && [styles.panel, edge]]}>
      {btns.map((button, index) => (
        <Button key={index} {...button} style={[isRow && styles.beside, button.style]} />
      ))}
    </View>
  )
}

const styles = responsiveStyles(() => ({
  column: { gap: W(40) },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: W(30) },
  beside: { flex: 1, maxWidth: W(750) },
  panel: { paddingTop: W(40), paddingHorizontal: W(48), backgroundColor: Palette.paper },
}))
