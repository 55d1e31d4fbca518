import { View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { NO_FIGURE } from '../../components/lists/noFigure'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'

interface FiguresProps {
  /** A missing value shows a placeholder. */
  figures: [name: string, value?: number | string][]
}

/** Numbers with labels, side by side on a card. */
export function Figures({ figures }: FiguresProps) {
  return (
    <View style={styles.card}>
      {figures.map(([name, value = NO_FIGURE], index) => (
        <View
          key={name}
          accessible
          accessibilityLabel={`${name} ${value}`}
          style={[styles.figure, index > 0 && styles.line]}
        >
          <Text style={styles.name}>{name}</Text>
          <Text numberOfLines={1} adjustsFontSizeToFit style={styles.value}>
            {value}
          </Text>
        </View>
      ))}
    </View>
  )
}

const styles = responsiveStyles(() => ({
  card: {
    paddingVertical: W(28),
    borderRadius: W(24),
    flexDirection: 'row',
    backgroundColor: Palette.glass,
  },
  figure: { flex: 1, paddingHorizontal: W(12), alignItems: 'center', justifyContent: 'space-between' },
  line: { borderLeftWidth: 1, borderColor: Palette.line },
  name: {
    fontSize: W(24),
    lineHeight: W(34),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  value: { fontSize: W(44), lineHeight: W(60), fontWeight: '700', color: Palette.text },
}))
