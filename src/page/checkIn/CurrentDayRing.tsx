import { useEffect, useState } from 'react'
import { Animated, Easing, View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { useReducedMotion } from '../../look/useReducedMotion'
import { LinearGradient } from '../../native/views/LinearGradient'

const ROUND = 1800
const COLORS = {
  violet: { rest: Palette.accentText, light: [Palette.accentText, Palette.accent, Palette.accentLight] },
  gold: { rest: '#F6D28A', light: ['#FFE082', '#E8A020', Palette.gold] },
} as const

/** A light that circles around today's cell. The cell covers the middle, so only a ring is seen. */
export function CurrentDayRing({ color = 'violet' }: { color?: keyof typeof COLORS }) {
  const [turn] = useState(() => new Animated.Value(0))
  const isStill = useReducedMotion()
  useEffect(() => {
    if (isStill) return
    const round = Animated.loop(
      Animated.timing(turn, { toValue: 1, duration: ROUND, easing: Easing.linear, useNativeDriver: true }),
    )
    round.start()
    return () => round.stop()
  }, [turn, isStill])
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] })
  const { rest, light } = COLORS[color]
  return (
    <View style={[styles.frame, { backgroundColor: rest }]}>
      <Animated.View style={[styles.light, { transform: [{ rotate }] }]}>
        <LinearGradient colors={light} style={styles.beam} />
      </Animated.View>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  frame: {
    position: 'absolute',
    left: -W(5),
    right: -W(5),
    top: -W(5),
    bottom: -W(5),
    borderRadius: W(29),
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  // Rotates around the centre and reaches far beyond the corners.
  light: { width: W(400), height: W(400), alignItems: 'center' },
  beam: { width: W(120), height: W(200) },
}))
