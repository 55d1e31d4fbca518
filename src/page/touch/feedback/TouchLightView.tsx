import { useEffect, useRef, useState } from 'react'
import { Animated, AppState, Easing, Image, StyleSheet, View } from 'react-native'
import lens from '../../../assets/chat/touch/lens.png'
import shard from '../../../assets/chat/touch/shard.png'
import spark from '../../../assets/chat/touch/spark.png'
import starPicture from '../../../assets/chat/touch/star.png'
import { SafeAreaOverlay } from '../../../components/safeArea/SafeAreaOverlay'
import type { Point } from '../../../core/geometry'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { useReducedMotion } from '../../../look/useReducedMotion'
import type { SeenView } from '../measureInWindow'
import { ReactionCurtain } from './ReactionCurtain'
import type { TouchLight } from './TouchLight'
import { TouchTrailStroke } from './TouchTrailStroke'
import type { TrailStar } from './TrailStars'

interface LightProps {
  light: TouchLight
}

/** Style of a square centred on a point. */
const around = ({ x, y }: Point, size: number) =>
  ({ position: 'absolute', left: x - size / 2, top: y - size / 2, width: size, height: size }) as const

/** Centre of a view that itself moves with the finger. */
const HERE = { x: 0, y: 0 }

/** All visual effects of touches on the role. Lets every touch through. */
export const TouchLightView = observer(function TouchLightView({
  light,
  isWatched,
}: LightProps & { isWatched(measure: () => void): () => void }) {
  const overlay = useRef<SeenView>(null)
  const stage = useRef<SeenView>(null)
  const isReduced = useReducedMotion(true)
  const measure = () => void light.measure(overlay.current, stage.current)
  useEffect(() => light.setReduced(isReduced), [light, isReduced])
  useEffect(() => {
    const stopWatching = isWatched(() => void light.measure(overlay.current, stage.current))
    const app = AppState.addEventListener('change', state => {
      if (state === 'active') return
      light.curtains.end()
      light.stars.clear()
    })
    return () => {
      stopWatching()
      app.remove()
      light.leave()
    }
  }, [light, isWatched])
  return (
    <View ref={overlay} aria-hidden collapsable={false} style={styles.overlay} onLayout={measure}>
      <SafeAreaOverlay includeAndroidInsets>
        <View ref={stage} collapsable={false} style={styles.overlay} onLayout={measure} />
      </SafeAreaOverlay>
      <Pictures light={light} />
      <Curtain light={light} />
      <Marker light={light} />
      <Stars light={light} />
      <Ripple light={light} />
    </View>
  )
})

/** The star pictures in the sizes used, mounted invisibly: they are decoded before a reaction needs them. */
const PICTURES = [
  ...[112, 40, 24].map(size => ({ size, source: starPicture, missing: 'v3_star_missing' })),
  { size: 20, source: shard, missing: 'v3_shard_missing' },
]

const Pictures = ({ light }: LightProps) =>
  PICTURES.map(({ size, source, missing }) => (
    <Image
      key={size}
      source={source}
      fadeDuration={0}
      style={[around(HERE, size), styles.unseen]}
      onError={() => light.curtains.missing(missing)}
    />
  ))

const Curtain = observer(function Curtain({ light }: LightProps) {
  const { curtains } = light
  const { shown } = curtains
  return shown && <ReactionCurtain key={shown.token} show={shown} curtains={curtains} />
})

const Marker = observer(function Marker({ light }: LightProps) {
  const { marker, place, head, ribbon, opacity, isReduced } = light
  if (!marker) return null
  const { isHot, accents } = marker
  const [ring, rim, heart] = isHot ? [86, 90, 56] : [78, 82, 48]
  return (
    <Animated.View
      testID={`interaction-feedback-${marker.kind}`}
      style={[styles.overlay, { opacity: opacity.marker }]}
    >
      {marker.hasTail && !isReduced && (
        <>
          <TouchTrailStroke ribbon={ribbon} opacity={opacity.tail} strong={isHot} />
          <Animated.View style={{ opacity: opacity.tail, transform: head.getTranslateTransform() }}>
            <Image source={spark} style={around(HERE, 24)} />
          </Animated.View>
        </>
      )}
      <Animated.View style={{ opacity: opacity.rim, transform: place.getTranslateTransform() }}>
        <Image source={lens} style={[around(HERE, ring * 1.4), { opacity: isHot ? 1 : 0.6 }]} />
        <View style={[around(HERE, ring), styles.ring, isHot && styles.hotRing]} />
        <View style={[around(HERE, rim), styles.rim]} />
        {marker.kind === 'contact' && <Image source={spark} style={around(HERE, heart)} />}
      </Animated.View>
      {accents.map((point, at) =>
        at ? (
          <View key={at} style={[around(point, at === 1 ? 4 : 3), styles.dot]} />
        ) : (
          <Image key={at} source={spark} style={around(point, isHot ? 28 : 22)} />
        ),
      )}
    </Animated.View>
  )
})

const Ripple = observer(function Ripple({ light }: LightProps) {
  const { ripple, isReduced } = light
  return ripple && <Wave key={ripple.id} at={ripple} isHot={ripple.isHot} isStill={isReduced} />
})

const WAVE = 82

function Wave({ at, isHot, isStill }: { at: Point; isHot: boolean; isStill: boolean }) {
  const [progress] = useState(() => new Animated.Value(0))
  useEffect(() => {
    if (isStill) return
    const easing = Easing.out(Easing.quad)
    const spread = Animated.timing(progress, { toValue: 1, duration: 420, easing, useNativeDriver: true })
    spread.start()
    return () => spread.stop()
  }, [progress, isStill])
  const scale = progress.interpolate({ inputRange: [0, 1], outputRange: [52 / WAVE, 1.12] })
  const opacity = progress.interpolate({ inputRange: [0, 0.18, 1], outputRange: [0.85, 0.85, 0] })
  return (
    <Animated.View
      testID="interaction-feedback-ripple"
      style={[
        around(at, WAVE),
        styles.ring,
        isHot && styles.hotRing,
        isStill ? { transform: [{ scale: 0.8 }] } : { opacity, transform: [{ scale }] },
      ]}
    >
      {isHot && <View testID="interaction-feedback-hotspot-wave" style={styles.innerWave} />}
    </Animated.View>
  )
}

const Stars = observer(function Stars({ light }: LightProps) {
  return light.stars.stars.map(star => <Star key={star.id} star={star} onGone={light.stars.gone} />)
})

function Star({ star, onGone }: { star: TrailStar; onGone(id: number): void }) {
  const [progress] = useState(() => new Animated.Value(0))
  const { id, delay, duration, peak, size } = star
  useEffect(() => {
    const easing = Easing.linear
    const fall = Animated.timing(progress, { toValue: 1, delay, duration, easing, useNativeDriver: true })
    fall.start(({ finished }) => finished && onGone(id))
    return () => fall.stop()
  }, [progress, id, delay, duration, onGone])
  const opacity = progress.interpolate({
    inputRange: [0, 0.16, 0.42, 1],
    outputRange: [0, peak, 0.8 * peak, 0],
  })
  const scale = progress.interpolate({ inputRange: [0, 0.2, 1], outputRange: [0.6, 1, 0.48] })
  return <Animated.Image source={spark} style={[around(star, size), { opacity, transform: [{ scale }] }]} />
}

const SPARK = '#FFF3D0'

const styles = StyleSheet.create({
  overlay: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  ring: { borderRadius: 60, borderWidth: 1.6, borderColor: alpha(SPARK, 0.75) },
  hotRing: { borderWidth: 2, borderColor: SPARK },
  rim: { borderRadius: 60, borderWidth: 1, borderColor: alpha(Palette.gold, 0.35) },
  unseen: { opacity: 0 },
  dot: { borderRadius: 2, backgroundColor: SPARK },
  innerWave: {
    position: 'absolute',
    top: 5,
    right: 5,
    bottom: 5,
    left: 5,
    borderRadius: 60,
    borderWidth: 1,
    borderColor: alpha(Palette.gold, 0.7),
  },
})
