import { Animated, StyleSheet, View } from 'react-native'
import type { Point } from './place'
import { ribbon } from './trail'

interface TouchTrailStrokeProps {
  points: readonly Point[]
  opacity: Animated.Value
  /** Something answers under the finger. */
  strong?: boolean
}

/** From the outside in: half the width at the finger, colour, opacity as usual and where something answers. */
const LAYERS = [
  [4.2, '#FFB45C', 0.19, 0.26],
  [2.7, '#FFDA84', 0.59, 0.72],
  [1.2, '#FFFFFF', 0.92, 0.98],
] as const

/** A ribbon of light behind the finger. Each layer fades as a whole, so its pieces don't show where they meet. */
export function TouchTrailStroke({ points, opacity, strong = false }: TouchTrailStrokeProps) {
  const pieces = ribbon(points)
  return (
    <Animated.View needsOffscreenAlphaCompositing style={[styles.layer, { opacity }]}>
      {LAYERS.map(([half, backgroundColor, usual, hot]) => (
        <View
          key={half}
          needsOffscreenAlphaCompositing
          style={[styles.layer, { opacity: strong ? hot : usual }]}
        >
          {pieces.map(({ x, y, length, turn, part }, at) => {
            const height = Math.max(0.5, 2 * half * part)
            // Round ends close the corners between two pieces.
            const width = length + height
            return (
              <View
                key={at}
                style={{
                  position: 'absolute',
                  left: x - width / 2,
                  top: y - height / 2,
                  width,
                  height,
                  borderRadius: height / 2,
                  backgroundColor,
                  transform: [{ rotate: `${turn}rad` }],
                }}
              />
            )
          })}
        </View>
      ))}
    </Animated.View>
  )
}

const styles = StyleSheet.create({ layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } })
