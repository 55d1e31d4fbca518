import { View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import { NO_FIGURE } from './noFigure'

interface BalanceHeadingProps {
  label: string
  /** Undefined while it is loading. */
  amount?: number | string
}

/** A page's one large number with its label. */
export function BalanceHeading({ label, amount = NO_FIGURE }: BalanceHeadingProps) {
  return (
    <View accessible accessibilityLabel={`${label} ${amount}`} style={styles.balance}>
      <Text style={styles.label}>{label}</Text>
      <Text numberOfLines={1} adjustsFontSizeToFit style={styles.amount}>
        {amount}
      </Text>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  balance: { marginTop: W(24), marginBottom: W(32) },
  label: { fontSize: W(28), lineHeight: W(40), color: Palette.textQuiet },
  amount: { fontSize: W(80), lineHeight: W(96), fontWeight: '700', color: Palette.text },
}))
