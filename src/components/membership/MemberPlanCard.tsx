import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { LinearGradient } from '../../native/views/LinearGradient'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { isOffered, type MemberPlan, perCycle } from './MemberPlan'
import { MemberPlanCountdown } from './MemberPlanCountdown'
import { OriginalPrice } from './OriginalPrice'

interface MemberPlanCardProps {
  plan: MemberPlan
  style: StyleProp<ViewStyle>
  isSelected: boolean
  /** True if there is no other plan. */
  isSingle: boolean
  onPress: () => void
  onRefresh?: () => void
}

export function MemberPlanCard({
  plan,
  style,
  isSelected,
  isSingle,
  onPress,
  onRefresh,
}: MemberPlanCardProps) {
  const { priceCycleName, currencySymbol, price, discountLabel } = plan
  const hasOffer = !isSingle && isOffered(plan)
  const look = isSingle ? 'single' : isSelected ? 'selected' : 'other'
  const color = isSingle && styles.brown
  const priceColor = color || (isSelected && styles.red)
  return (
    <View style={style}>
      <DebounceButton
        accessibilityRole="radio"
        aria-checked={isSelected}
        activeOpacity={0.8}
        style={styles.card}
        onPress={onPress}
      >
        <LinearGradient colors={GROUNDS[look]} style={StyleSheet.absoluteFill} />
        <Text style={[styles.name, color]}>{priceCycleName}</Text>
        <Text style={[styles.small, priceColor]}>
          {currencySymbol}
          <Text style={styles.price}>{price}</Text>
          {perCycle(plan)}
        </Text>
        <OriginalPrice plan={plan} style={[styles.small, priceColor]} />
        {hasOffer && (
          <View style={styles.offer}>
            <Text style={styles.white}>{t('vip.text.limited_time')}</Text>
            <MemberPlanCountdown
              remainingTime={plan.remainingTime}
              style={styles.white}
              onRefresh={onRefresh}
            />
          </View>
        )}
        {!!discountLabel && <Text style={[styles.badge, styles.white]}>{discountLabel}</Text>}
      </DebounceButton>
      {isSelected && !isSingle && <View style={[styles.arrow, !hasOffer && styles.yellow]} />}
    </View>
  )
}

const GROUNDS = {
  single: ['#FFF1DF', '#FFF1DF'],
  selected: ['#FFD9E6', '#FFF6E0'],
  other: ['#EEF4FF', '#EEF4FF'],
}
const RED = '#D92D3A'
const BROWN = '#7A4A17'
const YELLOW = '#F4B740'

const styles = responsiveStyles(() => ({
  card: {
    height: W(250),
    paddingTop: W(48),
    borderRadius: W(24),
    overflow: 'hidden',
    alignItems: 'center',
    rowGap: W(8),
  },
  name: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.ink },
  small: { fontSize: W(22), lineHeight: W(32), color: Palette.inkQuiet },
  price: { fontSize: W(40), lineHeight: W(56), fontWeight: '700' },
  brown: { color: BROWN },
  red: { color: RED },
  offer: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: W(44),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: W(8),
    backgroundColor: RED,
  },
  white: { fontSize: W(20), lineHeight: W(28), color: Palette.text },
  badge: {
    position: 'absolute',
    left: 0,
    top: 0,
    paddingVertical: W(4),
    paddingHorizontal: W(14),
    borderBottomRightRadius: W(16),
    backgroundColor: RED,
  },
  /** Points from the selected card to its details below. */
  arrow: {
    alignSelf: 'center',
    marginTop: W(12),
    borderLeftWidth: W(14),
    borderRightWidth: W(14),
    borderBottomWidth: W(16),
    borderLeftColor: 'transparent',
    borderRightColor: 'transparent',
    borderBottomColor: RED,
  },
  yellow: { borderBottomColor: YELLOW },
}))
