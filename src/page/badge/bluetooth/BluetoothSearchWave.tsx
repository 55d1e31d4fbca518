import { useEffect, useState } from 'react'
import { Animated, Image, type ImageSourcePropType, View } from 'react-native'
import bluetooth from '../../../assets/badge/icon_ble.png'
import near from '../../../assets/badge/icon_wave_1.png'
import middle from '../../../assets/badge/icon_wave_2.png'
import far from '../../../assets/badge/icon_wave_3.png'
import { GRADIENT_BUTTON_COLORS, LEFT, RIGHT } from '../../../components/buttons/GradientButton'
import { SECOND } from '../../../core/time'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { useReducedMotion } from '../../../look/useReducedMotion'
import { LinearGradient } from '../../../native/views/LinearGradient'

/**
 * From the icon outward. `delay` and `fade` are milliseconds; each arc's cycle takes two seconds, so that all restart
 * together.
 */
const ARCS = [
  { picture: near, width: 12, height: 44, delay: 0, fade: 1000 },
  { picture: middle, width: 15, height: 60, delay: 400, fade: 800 },
  { picture: far, width: 19, height: 80, delay: 1000, fade: 500 },
]
const REST = 0.4

/** The Bluetooth icon with waves that run outward. */
export function BluetoothSearchWave() {
  const [breath] = useState(() => new Animated.Value(1))
  const isStill = useReducedMotion()
  useEffect(() => {
    if (isStill) return
    const to = (toValue: number) =>
      Animated.timing(breath, { toValue, duration: SECOND, useNativeDriver: true })
    const loop = Animated.loop(Animated.sequence([to(1.08), to(0.94), to(1)]))
    loop.start()
    return loop.stop
  }, [breath, isStill])
  return (
    <View aria-hidden style={styles.calls}>
      <View style={[styles.side, styles.mirrored]}>
        {ARCS.map(arc => (
          <Arc key={arc.width} {...arc} isStill={isStill} />
        ))}
      </View>
      <Animated.View style={[styles.glow, { transform: [{ scale: breath }] }]}>
        <LinearGradient colors={GRADIENT_BUTTON_COLORS} start={LEFT} end={RIGHT} style={styles.disc}>
          <Image source={bluetooth} style={styles.sign} />
        </LinearGradient>
      </Animated.View>
      <View style={styles.side}>
        {ARCS.map(arc => (
          <Arc key={arc.width} {...arc} isStill={isStill} />
        ))}
      </View>
    </View>
  )
}

interface ArcProps {
  picture: ImageSourcePropType
  width: number
  height: number
  delay: number
  fade: number
  isStill: boolean
}

function Arc({ picture, width, height, delay, fade, isStill }: ArcProps) {
  const [opacity] = useState(() => new Animated.Value(REST))
  useEffect(() => {
    if (isStill) return opacity.setValue(REST)
    opacity.setValue(0)
    const to = (toValue: number) =>
      Animated.timing(opacity, { toValue, duration: fade, useNativeDriver: true })
    const loop = Animated.loop(Animated.sequence([Animated.delay(delay), to(1), to(0)]))
    loop.start()
    return loop.stop
  }, [opacity, delay, fade, isStill])
  return <Animated.Image source={picture} style={{ width: W(width), height: W(height), opacity }} />
}

const styles = responsiveStyles(() => ({
  calls: { flexDirection: 'row', alignItems: 'center', gap: W(8) },
  side: { width: W(62), flexDirection: 'row', alignItems: 'center', gap: W(8) },
  mirrored: { transform: [{ scaleX: -1 }] },
  /** Around the disc: on iOS a gradient cuts off its own shadow. */
  glow: { borderRadius: W(52), boxShadow: `0 5px 20px ${alpha(Palette.accent, 0.5)}` },
  disc: {
    width: W(104),
    height: W(104),
    borderRadius: W(52),
    alignItems: 'center',
    justifyContent: 'center',
  },
  sign: { width: W(52), height: W(52) },
}))
