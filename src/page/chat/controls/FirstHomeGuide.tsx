import { useEffect, useState } from 'react'
import { Animated, Easing, View } from 'react-native'
import glow from '../../../assets/chat/guide_glow.png'
import { Text } from '../../../components/basic/Text'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { borderWidth, responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { textShadowRadius } from '../../../native/views/textShadowRadius'

const native = { useNativeDriver: true }
/** Milliseconds; lets the scene draw before the guide covers it. */
const APPEARS_AFTER = 380
/** Milliseconds between the first ring and the second. */
const APART = 550

/** Asks a new user to touch the screen, with a pulsing light and rings that spread from it. */
export function FirstHomeGuide({ isHiding }: { isHiding: boolean }) {
  const [{ opacity, breath, rings }] = useState(() => ({
    opacity: new Animated.Value(0),
    breath: new Animated.Value(0),
    rings: [new Animated.Value(0), new Animated.Value(0)],
  }))
  useEffect(() => {
    const life = new Scope()
    const run = (animation: Animated.CompositeAnimation) => {
      animation.start()
      life.own(() => animation.stop())
    }
    const easing = Easing.inOut(Easing.cubic)
    const breathe = (toValue: number) =>
      Animated.timing(breath, { toValue, duration: 850, easing, ...native })
    life.after(APPEARS_AFTER, () => {
      run(Animated.timing(opacity, { toValue: 1, duration: 420, easing, ...native }))
      run(Animated.loop(Animated.sequence([breathe(1), breathe(0)])))
    })
    for (const [index, ring] of rings.entries())
      life.after(APPEARS_AFTER + APART * index, () =>
        run(
          Animated.loop(
            Animated.timing(ring, {
              toValue: 1,
              duration: 1700,
              easing: Easing.out(Easing.cubic),
              ...native,
            }),
          ),
        ),
      )
    return life.end
  }, [opacity, breath, rings])
  useEffect(() => {
    if (isHiding)
      Animated.timing(opacity, {
        toValue: 0,
        duration: 120,
        easing: Easing.out(Easing.cubic),
        ...native,
      }).start()
  }, [isHiding, opacity])

  const between = (value: Animated.Value, outputRange: [number, number]) =>
    value.interpolate({ inputRange: [0, 1], outputRange })
  return (
    <Animated.View testID="home-guide" style={[styles.layer, { opacity }]}>
      <View style={styles.shade} />
      <Text style={styles.text}>{t('chat.first_home_guide.copy')}</Text>
      <View style={styles.place}>
        {rings.map((ring, index) => (
          <Animated.View
            key={index}
            style={[
              styles.ring,
              {
                opacity: ring.interpolate({ inputRange: [0, 0.14, 0.5, 1], outputRange: [0, 0.72, 0.34, 0] }),
                transform: [{ scale: between(ring, [0.55, 1.65]) }],
              },
            ]}
          />
        ))}
        <Animated.Image
          source={glow}
          style={[
            styles.glow,
            { opacity: between(breath, [0.32, 0.88]), transform: [{ scale: between(breath, [0.72, 1.25]) }] },
          ]}
        />
      </View>
    </Animated.View>
  )
}

const SHADE = 'rgba(26, 15, 66, 0.6)'

const styles = responsiveStyles(() => ({
  layer: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: '15%',
    zIndex: 25,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  /** A line without height, of which only the shadow shows: it keeps the text readable over light clothes. */
  shade: {
    position: 'absolute',
    top: W(20),
    width: W(200),
    height: 0,
    boxShadow: `0 0 ${W(56)}px ${W(44)}px ${SHADE}`,
  },
  text: {
    fontSize: W(28),
    lineHeight: W(40),
    letterSpacing: W(3.36),
    color: alpha(Palette.text, 0.78),
    textAlign: 'center',
    textShadowColor: alpha(Palette.accent, 0.6),
    textShadowOffset: { width: 0, height: 0 },
    textShadowRadius: textShadowRadius(W(16)),
  },
  place: {
    marginTop: W(18),
    width: W(156),
    height: W(156),
    alignItems: 'center',
    justifyContent: 'center',
  },
  ring: {
    position: 'absolute',
    width: W(100),
    height: W(100),
    borderRadius: W(50),
    borderWidth,
    borderColor: alpha(Palette.light, 0.72),
  },
  glow: { width: W(96), height: W(96) },
}))
