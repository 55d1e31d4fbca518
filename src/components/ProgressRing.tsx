import { useEffect, useState } from 'react'
import { Animated, Easing, StyleSheet, View } from 'react-native'
import { t } from '../i18n/KeyedI18n'
import { Palette } from '../look/Palette'

interface ProgressRingProps {
  /** Progress from 0 to 1. Undefined: a quarter of the ring rotates. */
  part?: number
  /** In points. */
  size: number
  width: number
}

/** Milliseconds per rotation. */
const TURN = 1000

/** A ring that fills clockwise from the top. */
export function ProgressRing({ part, size, width }: ProgressRingProps) {
  const [turn] = useState(() => new Animated.Value(0))
  const isTurning = part === undefined
  useEffect(() => {
    if (!isTurning) return turn.setValue(0)
    const whole = Animated.timing(turn, {
      toValue: 1,
      duration: TURN,
      easing: Easing.linear,
      useNativeDriver: true,
    })
    const loop = Animated.loop(whole)
    loop.start()
    return loop.stop
  }, [turn, isTurning])
  const ring = { width: size, height: size, borderWidth: width, borderRadius: size / 2 }
  const half = { width: size / 2, height: size }
  const degrees = 360 * (part ?? 0.25)
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] })
  // Two half rings, the right one first, rotate into view.
  const turned = (angle: number) => ({ transform: [{ rotate: `${45 + angle}deg` }] })
  return (
    <Animated.View
      role="progressbar"
      accessibilityLabel={t('common.text.loading')}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={part === undefined ? undefined : Math.floor(part * 100)}
      style={{ width: size, height: size, transform: [{ rotate }] }}
    >
      <View style={[ring, styles.track]} />
      {degrees > 0 && (
        <View style={[styles.half, half, { left: size / 2 }]}>
          <View
            style={[styles.arc, styles.left, ring, { left: -size / 2 }, turned(Math.min(180, degrees))]}
          />
        </View>
      )}
      {degrees > 180 && (
        <View style={[styles.half, half, { left: 0 }]}>
          <View style={[styles.arc, styles.right, ring, turned(degrees - 180)]} />
        </View>
      )}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  track: { borderColor: Palette.accentPale },
  half: { position: 'absolute', top: 0, overflow: 'hidden' },
  arc: { position: 'absolute', top: 0, borderColor: 'transparent' },
  left: { borderLeftColor: Palette.accent, borderBottomColor: Palette.accent },
  right: { borderRightColor: Palette.accent, borderTopColor: Palette.accent },
})
