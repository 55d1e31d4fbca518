import { View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import { DiamondIcon } from '../../components/DiamondIcon'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import type { DiamondPackage } from '../../services/recharge/diamondOrders'

interface PackageGridProps {
  packages: readonly DiamondPackage[]
  /** The width of the grid itself, without padding. */
  width: number
  columns: number
  selectedId: DiamondPackage['id'] | null
  isDisabled: boolean
  priceOf(one: DiamondPackage): string
  /** Label of packages without a tag of their own. */
  usualTag?: string
  onSelect(one: DiamondPackage): void
}

const GAP = 19

/** Diamond packages as a grid of radio buttons. */
export function PackageGrid({
  packages,
  width,
  columns,
  selectedId,
  isDisabled,
  priceOf,
  usualTag = '',
  onSelect,
}: PackageGridProps) {
  const side = Math.max(1, Math.floor((width - W(GAP) * (columns - 1)) / columns))
  // The gaps absorb the fractions lost by rounding, so that the last column ends at the edge.
  const columnGap = columns > 1 ? (width - columns * side) / (columns - 1) : 0
  return (
    <View role="radiogroup" style={[styles.grid, { columnGap }]}>
      {packages.map(one => {
        const isSelected = one.id === selectedId
        const tag = typeof one.tagContent === 'string' ? one.tagContent : ''
        const price = priceOf(one)
        return (
          <DebounceButton
            key={one.id}
            testID={`package-${one.id}`}
            accessibilityRole="radio"
            accessibilityLabel={[one.diamondCount, price, tag || usualTag].filter(Boolean).join(', ')}
            aria-checked={isSelected}
            disabled={isDisabled}
            activeOpacity={0.8}
            style={[styles.card, { width: side }, isSelected && styles.selected]}
            onPress={() => onSelect(one)}
          >
            {!tag && !!usualTag && (
              <Text numberOfLines={1} style={styles.usual}>
                {usualTag}
              </Text>
            )}
            {!!tag && (
              <View style={[styles.tag, isSelected && styles.selectedTag]}>
                <Text numberOfLines={1} style={styles.tagText}>
                  {tag}
                </Text>
              </View>
            )}
            <View style={styles.count}>
              <DiamondIcon size={W(30)} />
              <Text numberOfLines={1} adjustsFontSizeToFit style={styles.number}>
                {one.diamondCount}
              </Text>
            </View>
            <Text numberOfLines={1} adjustsFontSizeToFit style={[styles.price, isSelected && styles.strong]}>
              {price}
            </Text>
          </DebounceButton>
        )
      })}
    </View>
  )
}

const QUIET = '#706E78'
const CHOSEN = '#403C99'
const CHOSEN_GROUND = '#3B396B'

const styles = responsiveStyles(() => ({
  grid: { marginTop: W(40), flexDirection: 'row', flexWrap: 'wrap', rowGap: W(32) },
  card: {
    height: W(172),
    paddingTop: W(46),
    paddingHorizontal: W(10),
    borderWidth: 1,
    borderRadius: W(16),
    borderColor: QUIET,
    alignItems: 'center',
  },
  selected: {
    borderColor: CHOSEN,
    backgroundColor: CHOSEN_GROUND,
    boxShadow: `0 0 20px ${alpha(Palette.accent, 0.5)}`,
  },
  tag: {
    position: 'absolute',
    left: -1,
    top: -W(16),
    maxWidth: '100%',
    height: W(36),
    justifyContent: 'center',
    paddingHorizontal: W(14),
    borderRadius: W(16),
    borderBottomLeftRadius: 0,
    backgroundColor: QUIET,
  },
  usual: {
    position: 'absolute',
    top: W(12),
    left: W(6),
    right: W(6),
    fontSize: W(20),
    lineHeight: W(28),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  selectedTag: { backgroundColor: CHOSEN },
  tagText: { fontSize: W(22), lineHeight: W(30), color: Palette.text },
  count: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: W(8) },
  number: { flexShrink: 1, fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  price: {
    marginTop: W(8),
    fontSize: W(28),
    lineHeight: W(40),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  strong: { color: Palette.text },
}))
