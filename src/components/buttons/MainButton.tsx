import { ActivityIndicator, View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import { DiamondIcon } from '../DiamondIcon'
import { NO_FIGURE } from '../lists/noFigure'
import { GRADIENT_BUTTON_COLORS, GradientButton } from './GradientButton'

interface MainButtonProps {
  title: string
  /** Price in diamonds; 0 is shown, too. `NO_FIGURE` until it is known; undefined: the button has no price. */
  diamonds?: number | typeof NO_FIGURE
  /** Which part is leftmost; diamond icon and price always stay together. */
  first?: 'diamond' | 'price' | 'title'
  /** Price before the discount, in diamonds. */
  fullPrice?: number
  /** A label on the upper corner. */
  badge?: string
  /** A second, smaller line. */
  note?: string
  isDisabled?: boolean
  /** Looks disabled, but can be pressed: `onPress` says what is missing. */
  isDim?: boolean
  /** For actions that can't be undone. */
  isDanger?: boolean
  /** Shows a spinner and ignores presses while the request is in flight. */
  isBusy?: boolean
  onPress: () => void
  testID?: string
}

/** The main action of a dark page. */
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
  // While an order is in flight, its spinner replaces title and price.
  const isOrdering = isBusy && diamonds !== undefined
  const isAwaited = diamonds === NO_FIGURE
  const price = diamonds !== undefined && !isBusy && (
    <View style={[styles.price, first === 'price' && styles.reversed]}>
      <DiamondIcon />
      {fullPrice > 0 && fullPrice !== diamonds && <Text style={styles.fullPrice}>{fullPrice}</Text>}
      <Text style={[styles.title, isAwaited && styles.awaited]}>{diamonds}</Text>
    </View>
  )
  return (
    <View style={styles.place}>
      <View style={styles.button}>
        <GradientButton
          testID={testID}
          accessibilityLabel={[isAwaited ? '' : diamonds?.toString(), title, note, badge]
            .filter(Boolean)
            .join(' ')}
          aria-busy={isBusy}
          disabled={isDisabled || isBusy}
          colors={isDisabled ? OFF : isDanger ? DANGER : isDim ? DIM : undefined}
          style={[styles.body, isDisabled && styles.off]}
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
          {isBusy && !isOrdering && <View style={styles.counterweight} />}
        </GradientButton>
        {!!badge && (
          <View style={styles.badge}>
            <Text numberOfLines={1} style={styles.badgeText}>
              {badge}
            </Text>
          </View>
        )}
      </View>
    </View>
  )
}

const OFF = ['#706E78', '#706E78']
const DANGER = ['#D93A3A', '#D93A3A']
/** The words stay bright: some say what is missing. */
const DIM = GRADIENT_BUTTON_COLORS.map(colour => alpha(colour, 0.5))

const styles = responsiveStyles(() => ({
  place: { flexDirection: 'row', justifyContent: 'center' },
  /** In landscape the button keeps its portrait width. */
  button: { flexGrow: 1, flexShrink: 1, maxWidth: W(666) },
  body: { height: W(90), paddingHorizontal: W(32), borderRadius: W(45), flexDirection: 'row', gap: W(12) },
  off: { opacity: 0.6 },
  // As wide as the spinner: the title stays in the middle, unless it needs the room.
  counterweight: { width: 20, flexShrink: 1000 },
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
    backgroundColor: Palette.gold,
    pointerEvents: 'none',
  },
  badgeText: { fontSize: W(22), lineHeight: W(36), fontWeight: '600', color: Palette.inkOnGold },
  title: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
  // As wide as most prices: the title doesn't move when the price comes.
  awaited: { minWidth: W(50), textAlign: 'center' },
}))
