import { useEffect, useState } from 'react'
import { Animated, Image } from 'react-native'
import icon from '../../../assets/chat/icon_photo.png'
import { Text } from '../../../components/basic/Text'
import { GradientButton } from '../../../components/buttons/GradientButton'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'

const FADE = 400
/** Darker than other gradient buttons, for contrast with the small text. */
const COLORS = ['#7757F0', '#6242DC']

/** Offers a photo that the role has sent; fades out if it isn't bought. */
export function ChatPhotoPill({ isFading, onPress }: { isFading: boolean; onPress(): void }) {
  const [opacity] = useState(() => new Animated.Value(1))
  useEffect(() => {
    if (isFading) Animated.timing(opacity, { toValue: 0, duration: FADE, useNativeDriver: true }).start()
    else opacity.setValue(1)
    return () => opacity.stopAnimation()
  }, [isFading, opacity])
  const label = FitStr('发来一张照片')
  return (
    <Animated.View style={{ opacity }}>
      <GradientButton
        testID="photo-pill"
        accessibilityLabel={label}
        activeOpacity={0.82}
        disabled={isFading}
        colors={COLORS}
        style={styles.pill}
        onPress={onPress}
      >
        <Image source={icon} style={styles.icon} />
        <Text style={styles.text}>{label}</Text>
      </GradientButton>
    </Animated.View>
  )
}

const styles = responsiveStyles(() => ({
  pill: {
    flexDirection: 'row',
    height: W(44),
    paddingHorizontal: W(18),
    borderRadius: W(22),
    columnGap: W(8),
  },
  icon: { width: W(24), height: W(24) },
  text: { fontSize: W(22), color: Palette.text },
}))
