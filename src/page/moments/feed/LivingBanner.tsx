import { Image, StyleSheet, View } from 'react-native'
import star from '../../../assets/media/icon_star.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { LEFT, RIGHT } from '../../../components/buttons/GradientButton'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { Res } from '../../../look/Res'
import { LinearGradient } from '../../../native/views/LinearGradient'
import type { LivingMoments } from './LivingMoments'

interface LivingBannerProps {
  banner: LivingMoments['banner']
  onPress(): void
}

/** Tells whether the role posts daily, and leads to that setting. Takes up its room before the text has loaded. */
export function LivingBanner({ banner, onPress }: LivingBannerProps) {
  if (!banner) return <View style={styles.banner} />
  const { isOwned, text, button } = banner
  return (
    <DebounceButton
      testID="living-moments"
      accessibilityLabel={[text, button].filter(Boolean).join(', ')}
      activeOpacity={0.8}
      style={[styles.banner, styles.glass]}
      onPress={onPress}
    >
      {!isOwned && <LinearGradient colors={LIGHT} start={LEFT} end={RIGHT} style={StyleSheet.absoluteFill} />}
      <Image source={star} style={styles.star} />
      <Text numberOfLines={2} style={styles.text}>
        {text}
      </Text>
      {isOwned ? (
        <Image source={Res.icon.next} style={styles.arrow} />
      ) : (
        <View style={styles.button}>
          <Text style={styles.buttonText}>{button}</Text>
        </View>
      )}
    </DebounceButton>
  )
}

const LIGHT = [alpha(Palette.accent, 0.6), alpha(Palette.pink, 0.35)]
const BUTTON_TEXT = '#2A1440'

const styles = responsiveStyles(() => ({
  banner: { height: W(78), marginTop: W(24), borderRadius: W(39) },
  glass: {
    paddingLeft: W(24),
    paddingRight: W(12),
    borderWidth: 1,
    overflow: 'hidden',
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(12),
    borderColor: alpha(Palette.light, 0.18),
    backgroundColor: alpha(Palette.light, 0.08),
  },
  star: { width: W(24), height: W(24) },
  text: { flex: 1, fontSize: W(24), lineHeight: W(30), color: Palette.text },
  arrow: { width: W(24), height: W(24), marginRight: W(8), tintColor: Palette.text },
  button: {
    height: W(54),
    paddingHorizontal: W(20),
    borderRadius: W(27),
    justifyContent: 'center',
    backgroundColor: Palette.gold,
  },
  buttonText: { fontSize: W(24), lineHeight: W(34), fontWeight: '600', color: BUTTON_TEXT },
}))
