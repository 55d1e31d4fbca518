import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { DiamondIcon } from '../../../components/DiamondIcon'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { getPeriodUnitText, type PropItem } from '../../../services/props/propUtil'

interface PriceButtonProps {
  prop: PropItem | undefined
  onPress(): void
}

/** A button labelled with a prop's price. */
export function PriceButton({ prop, onPress }: PriceButtonProps) {
  const price = `${prop?.price ?? '–'}${getPeriodUnitText(prop?.periodUnit)}`
  return (
    <DebounceButton
      testID={`buy-${prop?.propId}`}
      accessibilityLabel={`${prop?.propName ?? ''} ${price}`}
      activeOpacity={0.7}
      style={styles.button}
      onPress={onPress}
    >
      <DiamondIcon />
      <Text style={styles.price}>{price}</Text>
    </DebounceButton>
  )
}

const styles = responsiveStyles(() => ({
  button: {
    height: W(60),
    paddingHorizontal: W(28),
    borderRadius: W(30),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(8),
    backgroundColor: Palette.pane,
  },
  price: { fontSize: W(26), lineHeight: W(36), fontWeight: '600', color: Palette.text },
}))
