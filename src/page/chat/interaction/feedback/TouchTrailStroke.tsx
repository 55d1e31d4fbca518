import { Animated, Image, StyleSheet } from 'react-native'
import light from '../../../../assets/chat/touch/ribbon.png'
import spark from '../../../../assets/chat/touch/spark.png'
import type { Point } from './place'
import { ribbon } from './trail'

interface TouchTrailStrokeProps {
  points: readonly Point[]
  opacity: Animated.Value
  /** Something answers under the finger. */
  strong?: boolean
}

/** At the finger, from one end of its glow to the other, in points. */
const WIDEST = 28
/** So far a piece reaches under the next: no gap shows where the way bends. */
const OVERLAP = 0.5
/** The spark that leads it. */
const HEAD = 24

/** A ribbon of light behind the finger. It is drawn anew with each step of the finger, so it has few pieces. */
export function TouchTrailStroke({ points, opacity, strong = false }: TouchTrailStrokeProps) {
  const pieces = ribbon(points)
  const head = pieces.length > 0 && points.at(-1)
  return (
    <Animated.View needsOffscreenAlphaCompositing style={[styles.layer, { opacity }]}>
      {pieces.map(({ x, y, length, turn, part }, at) => {
        const [width, height] = [length + OVERLAP, WIDEST * part]
        return (
          <Image
            key={at}
            source={light}
            resizeMode="stretch"
            fadeDuration={0}
            style={{
              position: 'absolute',
              left: x - width / 2,
              top: y - height / 2,
              width,
              height,
              opacity: strong ? 1 : 0.85,
              transform: [{ rotate: `${turn}rad` }],
            }}
          />
        )
      })}
      {head && (
        <Image
          source={spark}
          fadeDuration={0}
          style={[styles.head, { left: head.x - HEAD / 2, top: head.y - HEAD / 2 }]}
        />
      )}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  head: { position: 'absolute', width: HEAD, height: HEAD },
})
