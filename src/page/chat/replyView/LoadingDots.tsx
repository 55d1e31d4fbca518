import { useEffect, useState } from 'react'
import { Animated, type StyleProp, View, type ViewStyle } from 'react-native'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'

const GROW = 400
const APART = 100

/** Three dots that grow one after the other while the role is thinking. */
export function LoadingDots({ style }: { style?: StyleProp<ViewStyle> }) {
  const [dots] = useState(() => [0, 1, 2].map(() => new Animated.Value(0)))
  useEffect(() => {
    const to = (dot: Animated.Value, toValue: number) =>
      Animated.timing(dot, { toValue, duration: GROW, useNativeDriver: true, isInteraction: false })
    const round = Animated.loop(
      Animated.stagger(
        APART,
        dots.map(dot => Animated.sequence([to(dot, 2), to(dot, 0)])),
      ),
    )
    round.start()
    return () => round.stop()
  }, [dots])
  return (
    <View
      accessible
      role="progressbar"
      accessibilityLabel={t('common.text.loading')}
      style={[styles.row, style]}
      testID="thinking"
    >
      {dots.map((scale, index) => (
        <Animated.View key={index} style={[styles.dot, { transform: [{ scale }] }]} />
      ))}
    </View>
  )
}

const styles = responsiveStyles(() => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: W(20),
    pointerEvents: 'none',
  },
  dot: { width: W(8), height: W(8), borderRadius: W(4), backgroundColor: Palette.light },
}))
