import { View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'

interface ExchangeProps {
  ingots?: number | string
  diamonds?: number | string
  /** Labels; by default "Ingots" and "Diamonds". */
  names?: [ingots: string, diamonds: string]
  /** The outcome isn't known yet. */
  isOpen?: boolean
}

/** An amount of ingots, and the diamonds received for it. */
export function Exchange({
  ingots = '—',
  diamonds = '—',
  names = [t('common.text.ingots'), t('common.text.diamonds')],
  isOpen = false,
}: ExchangeProps) {
  const side = (name: string, amount: number | string, tone?: object) => (
    <View accessible accessibilityLabel={`${name} ${amount}`} style={styles.side}>
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        style={[styles.amount, String(amount).length > 7 && styles.long, tone]}
      >
        {amount}
      </Text>
      <Text style={styles.name}>{name}</Text>
    </View>
  )
  return (
    <View style={styles.row}>
      {side(names[0], ingots)}
      <Text aria-hidden style={styles.arrow}>
        →
      </Text>
      {side(names[1], diamonds, isOpen ? styles.gold : styles.accent)}
    </View>
  )
}

const ACCENT = '#B9A5FF'

const styles = responsiveStyles(() => ({
  row: { flexDirection: 'row', alignItems: 'center', paddingVertical: W(24) },
  side: { flex: 1, paddingHorizontal: W(12), alignItems: 'center' },
  amount: { fontSize: W(52), lineHeight: W(72), fontWeight: '700', color: Palette.text },
  long: { fontSize: W(32) },
  accent: { color: ACCENT },
  gold: { color: Palette.gold },
  name: { fontSize: W(24), lineHeight: W(34), textAlign: 'center', color: Palette.textQuiet },
  arrow: { fontSize: W(36), color: Palette.textQuiet },
}))
