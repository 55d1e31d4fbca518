import { useEffect, useState } from 'react'
import { Animated, Easing, Image, StyleSheet, View } from 'react-native'
import cancelling from '../../../../assets/chat/talk_bg_cancel.png'
import listening from '../../../../assets/chat/talk_bg_def.png'
import { Text } from '../../../../components/basic/Text'
import { t } from '../../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../../look/LayoutScale'
import { Palette } from '../../../../look/Palette'
import { useReducedMotion } from '../../../../look/useReducedMotion'
import { safeArea } from '../../../../native/safeArea'

interface RecordingOverlayProps {
  /** The finger has slid away: releasing it discards the recording. */
  isCancelZone: boolean
}

const FADES_IN = 180
const BARS = Array.from({ length: 48 }, (_, bar) => bar)

/** Shown while recording: how to send or cancel, and a wave. Lets every touch through. */
export function RecordingOverlay({ isCancelZone }: RecordingOverlayProps) {
  const [opacity] = useState(() => new Animated.Value(0))
  useEffect(() => {
    const arrival = Animated.timing(opacity, { toValue: 1, duration: FADES_IN, useNativeDriver: true })
    arrival.start()
    return () => arrival.stop()
  }, [opacity])
  const color = isCancelZone ? CANCEL : Palette.text
  return (
    <Animated.View testID="interaction-recording" style={[styles.overlay, { opacity }]}>
      <Image source={isCancelZone ? cancelling : listening} resizeMode="stretch" style={styles.ground} />
      <View style={[styles.content, { paddingBottom: Math.max(W(72), safeArea.getInsets().bottom + W(8)) }]}>
        <Text style={[styles.hint, { color }]}>
          {t(isCancelZone ? 'chat.recording.release_cancel' : 'chat.recording.release_send')}
        </Text>
        <Wave color={color} />
      </View>
    </Animated.View>
  )
}

function Wave({ color }: { color: string }) {
  const [scales] = useState(() => BARS.map(() => new Animated.Value(0.25)))
  const isStill = useReducedMotion()
  useEffect(() => {
    if (isStill) return
    const swing = (scale: Animated.Value, toValue: number, duration: number) =>
      Animated.timing(scale, { toValue, duration, easing: Easing.inOut(Easing.sin), useNativeDriver: true })
    // Heights and paces repeat after different numbers of bars, so that the bars drift out of step.
    const waves = scales.map((scale, bar) =>
      Animated.loop(
        Animated.sequence([
          swing(scale, 0.25 + 0.08 * ((bar % 7) + 3), 220 + 40 * (bar % 5)),
          swing(scale, 0.18 + 0.05 * (bar % 3), 220 + 35 * (bar % 4)),
        ]),
      ),
    )
    for (const wave of waves) wave.start()
    return () => {
      for (const wave of waves) wave.stop()
    }
  }, [scales, isStill])
  return (
    <View style={styles.wave}>
      {scales.map((scaleY, bar) => (
        <Animated.View key={bar} style={[styles.bar, { backgroundColor: color, transform: [{ scaleY }] }]} />
      ))}
    </View>
  )
}

const CANCEL = '#FF4D4F'

const styles = responsiveStyles(() => ({
  overlay: { ...StyleSheet.absoluteFill, zIndex: 5, justifyContent: 'flex-end', pointerEvents: 'none' },
  ground: { position: 'absolute', left: 0, bottom: 0, width: '100%', height: W(750) },
  content: { alignItems: 'center' },
  hint: { fontSize: W(24), lineHeight: W(36), textAlign: 'center' },
  wave: {
    height: W(56),
    marginTop: W(24),
    paddingHorizontal: W(40),
    flexDirection: 'row',
    alignItems: 'center',
  },
  bar: { width: W(3), height: W(48), marginHorizontal: W(3), borderRadius: W(2) },
}))
