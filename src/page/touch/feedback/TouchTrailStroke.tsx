import { Animated, StyleSheet } from 'react-native'
import light from '../../../assets/chat/touch/ribbon.png'
import { LONGEST, type Piece, type Ribbon } from './Ribbon'

interface TouchTrailStrokeProps {
  ribbon: Ribbon
  opacity: Animated.Value
  /** True over a region that reacts to touches. */
  strong: boolean
}

/** Size in points of a piece before it is stretched; `WIDTH` is the ribbon's width at the finger, glow included. */
const LENGTH = 10
const WIDTH = 28
/** Points by which each piece overlaps the next, so that bends show no gaps. */
const OVERLAP = 0.5

/** The ribbon of light behind the finger. */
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

function placed({ way, visibleLength }: Ribbon, { middle, turn, length, way: born }: Piece) {
  const behind = Animated.divide(Animated.subtract(way, born), visibleLength)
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
