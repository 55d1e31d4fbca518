import { Animated, StyleSheet, View } from 'react-native'
import type { Point } from './place'
import { ribbon } from './trail'

interface TouchTrailStrokeProps {
  points: readonly Point[]
  opacity: Animated.Value
  /** Something answers under the finger. */
  strong?: boolean
}

/** From the outside in. `half` the width at the finger; opacity as usual, and where something answers. */
const LAYERS = [
  { half: 4.2, backgroundColor: '#FFB45C', usual: 0.19, hot: 0.26 },
  { half: 2.7, backgroundColor: '#FFDA84', usual: 0.59, hot: 0.72, boxShadow: '0 0 7px 2px #FFB45C' },
  { half: 1.2, backgroundColor: '#FFFFFF', usual: 0.92, hot: 0.98 },
]

/** A ribbon of light behind the finger. Each layer fades as a whole, so its pieces don't show where they meet. */
export function TouchTrailStroke({ points, opacity, strong = false }: TouchTrailStrokeProps) {
  const pieces = ribbon(points)
  return (
    <Animated.View needsOffscreenAlphaCompositing style={[styles.layer, { opacity }]}>
      {LAYERS.map(({ half, usual, hot, ...colours }) => (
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
                  ...colours,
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
