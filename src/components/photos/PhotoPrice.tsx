import { View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { LinearGradient } from '../../native/views/LinearGradient'
import type { ChatPhoto } from '../../services/chat/ChatPhotoService'
import { Text } from '../basic/Text'
import { LEFT, RIGHT } from '../buttons/GradientButton'
import { DiamondIcon } from '../DiamondIcon'

export const PhotoPrice = ({
  photo: { hasDiscount, discountLabel, finalPriceDiamond, origPriceDiamond },
}: {
  photo: ChatPhoto
}) => (
  <View style={styles.price}>
    {discountLabel !== '' && (
      <LinearGradient colors={GIFT} start={LEFT} end={RIGHT} style={styles.offer}>
        <Text style={styles.offerText}>{discountLabel}</Text>
      </LinearGradient>
    )}
    <DiamondIcon />
    <Text style={styles.number}>{finalPriceDiamond}</Text>
    {hasDiscount && <Text style={styles.before}>{origPriceDiamond}</Text>}
  </View>
)

const GIFT = [Palette.gold, '#FFB3D0']

const styles = responsiveStyles(() => ({
  price: {
    height: W(56),
    paddingLeft: W(8),
    paddingRight: W(22),
    borderRadius: W(28),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(8),
    backgroundColor: alpha(Palette.night, 0.62),
  },
  offer: { height: W(40), paddingHorizontal: W(14), borderRadius: W(20), justifyContent: 'center' },
  offerText: { fontSize: W(22), lineHeight: W(30), fontWeight: '600', color: Palette.inkOnGold },
  number: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
  before: { fontSize: W(22), textDecorationLine: 'line-through', color: alpha(Palette.text, 0.7) },
}))
