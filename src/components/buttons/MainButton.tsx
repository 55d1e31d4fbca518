import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { responsiveStyles } from '../../look/responsiveStyles'
import { useLayoutScaleWidth } from '../../look/useLayoutScaleWidth'
import { Text } from '../basic/Text'
import { DiamondIcon } from '../DiamondIcon'
import { GradientButton } from './GradientButton'

interface MainButtonProps {
  title: string
  /** What the press costs, also nothing. */
  diamonds?: number
  /** What it begins with; the diamond stands beside the price wherever that is. */
  first?: 'diamond' | 'price' | 'title'
  /** What it cost before a discount. */
  fullPrice?: number
  /** Stands on the upper corner. */
  badge?: string
  /** A second, smaller line. */
  note?: string
  isDisabled?: boolean
  /** Something is missing, and a press says what. */
  isDim?: boolean
  /** What it does can't be taken back. */
  isDanger?: boolean
  /** The press is being answered: a second one does nothing. */
  isBusy?: boolean
  onPress: () => void
  testID?: string
}

/** The one light on a dark page: what the screen wants pressed. */
export function MainButton({
  title,
  diamonds,
  first = 'diamond',
  fullPrice = 0,
  badge,
  note,
  isDisabled = false,
  isDim = false,
  isDanger = false,
  isBusy = false,
  onPress,
  testID,
}: MainButtonProps) {
  useLayoutScaleWidth()
  // Who has agreed to a price sees only that it's on its way.
  const isOrdering = isBusy && diamonds !== undefined
  const price = diamonds !== undefined && !isBusy && (
    <View style={[styles.price, first === 'price' && styles.reversed]}>
      <DiamondIcon />
      {fullPrice > 0 && fullPrice !== diamonds && <Text style={styles.fullPrice}>{fullPrice}</Text>}
      <Text style={styles.title}>{diamonds}</Text>
    </View>
  )
  const button = (
    <GradientButton
      testID={testID}
      accessibilityLabel={[diamonds?.toString(), title, note, badge].filter(Boolean).join(' ')}
      aria-busy={isBusy}
      disabled={isDisabled || isBusy}
      colors={isDisabled ? OFF : isDanger ? DANGER : undefined}
      style={[styles.body, isDisabled && styles.off, isDim && styles.dim]}
      onPress={onPress}
    >
      {isBusy && <ActivityIndicator size="small" color={Palette.text} />}
      {first !== 'title' && price}
      {!isOrdering && (
        <View style={styles.words}>
          <Text numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          {!!note && (
            <Text numberOfLines={1} style={styles.note}>
              {note}
            </Text>
          )}
        </View>
      )}
      {first === 'title' && price}
    </GradientButton>
  )
  if (!badge) return button
  return (
    <View>
      {button}
      <Text numberOfLines={1} style={styles.badge}>
        {badge}
      </Text>
    </View>
  )
}

const OFF = ['#706E78', '#706E78']
const DANGER = ['#D93A3A', '#D93A3A']

const styles = responsiveStyles(() =>
  StyleSheet.create({
    body: { height: W(90), paddingHorizontal: W(32), borderRadius: W(45), flexDirection: 'row', gap: W(12) },
    off: { opacity: 0.6 },
    dim: { opacity: 0.5 },
    price: { flexDirection: 'row', alignItems: 'center', columnGap: W(8) },
    reversed: { flexDirection: 'row-reverse' },
    words: { flexShrink: 1, alignItems: 'center' },
    note: { fontSize: W(22), lineHeight: W(28), color: alpha(Palette.text, 0.9) },
    fullPrice: { fontSize: W(24), textDecorationLine: 'line-through', color: Palette.textSoft },
    badge: {
      position: 'absolute',
      right: W(20),
      top: -W(18),
      height: W(36),
      paddingHorizontal: W(16),
      borderRadius: W(18),
      borderBottomLeftRadius: 0,
      overflow: 'hidden',
      fontSize: W(22),
      lineHeight: W(36),
      fontWeight: '600',
      color: Palette.inkOnGold,
      backgroundColor: Palette.gold,
      pointerEvents: 'none',
    },
    title: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
  }),
)
