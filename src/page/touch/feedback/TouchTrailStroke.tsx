import { Animated, StyleSheet } from 'react-native'
import light from '../../../assets/chat/touch/ribbon.png'
import { LONGEST, type Piece, type Ribbon } from './Ribbon'

interface TouchTrailStrokeProps {
  ribbon: Ribbon
  opacity: Animated.Value
  /** Something answers under the finger. */
  strong: boolean
}

/** A piece as it is drawn before it is stretched; its width is that at the finger, with all of its glow. */
const LENGTH = 10
const WIDTH = 28
/** So far a piece reaches under the next: no gap shows where the way bends. */
const OVERLAP = 0.5

/** A ribbon of light behind the finger. */
export const TouchTrailStroke = ({ ribbon, opacity, strong }: TouchTrailStrokeProps) => (
  <Animated.View
    needsOffscreenAlphaCompositing
    style={[styles.layer, { opacity: strong ? opacity : Animated.multiply(opacity, 0.85) }]}
  >
    {ribbon.pieces.map((piece, at) => (
      <Animated.Image
        key={at}
        source={light}
        resizeMode="stretch"
        fadeDuration={0}
        style={[styles.piece, { transform: placed(ribbon, piece) }]}
      />
    ))}
  </Animated.View>
)

function placed({ way, seen }: Ribbon, { middle, turn, length, way: born }: Piece) {
  const behind = Animated.divide(Animated.subtract(way, born), seen)
  return [
    ...middle.getTranslateTransform(),
    { rotate: turn.interpolate({ inputRange: [-4, 4], outputRange: ['-4rad', '4rad'] }) },
    {
      scaleX: length.interpolate({
        inputRange: [0, 0.01, LONGEST],
        outputRange: [0, OVERLAP / LENGTH, (LONGEST + OVERLAP) / LENGTH],
      }),
    },
    { scaleY: behind.interpolate({ inputRange: [0, 1], outputRange: [1, 0], extrapolate: 'clamp' }) },
  ]
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  piece: { position: 'absolute', left: -LENGTH / 2, top: -WIDTH / 2, width: LENGTH, height: WIDTH },
})
