import { useEffect, useState } from 'react'
import { Animated, Easing, Image, StyleSheet } from 'react-native'
import outline from '../../../assets/chat/touch/outline.png'
import shard from '../../../assets/chat/touch/shard.png'
import star from '../../../assets/chat/touch/star.png'
import { Scope } from '../../../core/Scope'
import type { CurtainShow, Curtains } from './Curtains'
import {
  type CurtainItem,
  curtainDelay,
  curtainTimeline,
  durationForMotion,
  localCompanions,
  peripheralPieces,
  starAnchor,
} from './curtain'

/** Side of the picture files in pixels, and how much of it the visible glyph spans. */
const PICTURE = 1254
const GLYPH = { star: 639, shard: 710 }
const STAR_HEIGHT = 733 / 639

/** Points on the timeline, and the value at each. */
type Keys = [marks: number[], values: number[]]
const MAIN: Keys = [
  [0, 45, 90, 135, 180, 500, 600, 720, 1100],
  [0.82, 0.92, 0.975, 0.997, 1, 1, 0.55, 0, 0],
]
const MAIN_SCALE: Keys = [
  [0, 45, 90, 135, 180, 1100],
  [0.72, 0.882, 0.965, 0.996, 1, 1],
]
const NEAR: Keys = [
  [0, 30, 90, 150, 1100],
  [0, 0, 0.875, 1, 1],
]
const FAR: Keys = [
  [0, 70, 100, 140, 180, 650, 900, 1100],
  [0, 0, 0.55, 0.9, 1, 1, 0.198, 0],
]
const FAR_ALONE: Keys = [
  [0, 45, 90, 180, 650, 900, 1100],
  [0.82, 0.92, 0.975, 1, 1, 0.198, 0],
]
const FAR_SCALE: Keys = [
  [0, 70, 100, 140, 180, 650, 900, 1100],
  [0.62, 0.62, 0.82, 0.96, 1, 1, 0.65, 0.42],
]
const DRIFT: Keys = [
  [0, 180, 400, 650, 1100],
  [0, 0, 0.65, 1, 1],
]
/** With reduced motion everything fades together. Points on the timeline are milliseconds. */
const REDUCED: Keys = [
  [0, 60, 120, 240, 360],
  [0.7, 1, 1, 0.5, 0],
]

const along = (progress: Animated.Value, [inputRange, outputRange]: Keys) =>
  progress.interpolate({ inputRange, outputRange, extrapolate: 'clamp' })

/** Star effect of a reaction: stars around the touch, and more that drift at the edges of the screen. */
export function ReactionCurtain({ show, curtains }: { show: CurtainShow; curtains: Curtains }) {
  const { token, touch, stage, controls, isReduced } = show
  const [items] = useState(() => {
    const anchor = starAnchor(touch, stage, controls)
    return {
      anchor,
      near: anchor ? localCompanions(anchor, stage, controls) : [],
      far: peripheralPieces(stage, controls),
    }
  })
  const [progress] = useState(() => new Animated.Value(0))
  const [hasStarted, setStarted] = useState(false)
  const hasAnchor = items.anchor !== undefined
  useEffect(() => {
    if (!hasAnchor) curtains.report('no_room')
    const time = new Scope()
    time.after(curtainDelay, () => {
      const duration = durationForMotion(isReduced)
      const toValue = isReduced ? duration : curtainTimeline
      const easing = Easing.linear
      setStarted(true)
      const fall = Animated.timing(progress, { toValue, duration, easing, useNativeDriver: true })
      time.own(() => fall.stop())
      fall.start()
      curtains.started(token, duration)
    })
    return time.end
  }, [curtains, token, isReduced, hasAnchor, progress])

  const main = along(progress, isReduced ? REDUCED : MAIN)
  const near = isReduced ? main : Animated.multiply(main, along(progress, NEAR))
  const far = isReduced ? main : along(progress, hasAnchor ? FAR : FAR_ALONE)
  const scale = isReduced ? undefined : along(progress, MAIN_SCALE)
  const farScale = isReduced ? undefined : along(progress, FAR_SCALE)
  const drift = isReduced ? undefined : along(progress, DRIFT)
  return (
    <Animated.View
      aria-hidden
      testID="interaction-feedback-bonus"
      style={[styles.curtain, !hasStarted && styles.hidden]}
    >
      {items.far.map(item => (
        <Glyph key={item.key} item={item} opacity={far} scale={farScale} drift={drift} />
      ))}
      {items.near.map(item => (
        <Glyph key={item.key} item={item} opacity={near} scale={scale} />
      ))}
      {items.anchor && <Glyph item={items.anchor} opacity={main} scale={scale} />}
    </Animated.View>
  )
}

interface GlyphProps {
  item: CurtainItem
  opacity: Animated.AnimatedInterpolation<number>
  scale?: Animated.AnimatedInterpolation<number>
  drift?: Animated.AnimatedInterpolation<number>
}

function Glyph({ item, opacity, scale, drift }: GlyphProps) {
  const { type, x, y, size, rotation = 0, dx = 0, dy = 0 } = item
  const side = (PICTURE * size) / GLYPH[type]
  const transform = [
    ...(drift
      ? [{ translateX: Animated.multiply(drift, dx) }, { translateY: Animated.multiply(drift, dy) }]
      : []),
    { rotate: `${rotation}deg` },
    ...(scale ? [{ scale }] : []),
  ]
  return (
    <Animated.View
      style={[
        styles.glyph,
        { left: x - side / 2, top: y - side / 2, width: side, height: side },
        { opacity: Animated.multiply(opacity, item.opacity), transform },
      ]}
    >
      <Image source={type === 'star' ? star : shard} style={styles.picture} />
      {type === 'star' && <Image source={outline} style={{ width: size, height: size * STAR_HEIGHT }} />}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  curtain: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  hidden: { opacity: 0 },
  picture: { position: 'absolute', width: '100%', height: '100%' },
  glyph: { position: 'absolute', alignItems: 'center', justifyContent: 'center' },
})
