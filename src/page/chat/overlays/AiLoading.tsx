import { useEffect, useState } from 'react'
import { Animated, Easing, View } from 'react-native'
import pink from '../../../assets/chat/ai_loading_pink.png'
import purple from '../../../assets/chat/ai_loading_purple.png'
import { responsiveStyles, W } from '../../../look/LayoutScale'

const ROUND = 1500
/** Enough points for a circle to look round. */
const POINTS = Array.from({ length: 121 }, (_, index) => index / 120)

/** Animates a property of a bubble, which `draw` derives from the bubble's angle on the circle. */
const along = (pulse: Animated.Value, phase: number, draw: (angle: number) => number) =>
  pulse.interpolate({
    inputRange: POINTS,
    outputRange: POINTS.map(point => draw(((point + phase) % 1) * 2 * Math.PI)),
  })

/** Two speech bubbles circling each other, while a role is loading. */
export function AiLoading() {
  const [pulse] = useState(() => new Animated.Value(0))
  useEffect(() => {
    const round = Animated.loop(
      Animated.timing(pulse, { toValue: 1, duration: ROUND, easing: Easing.linear, useNativeDriver: true }),
    )
    round.start()
    return () => round.stop()
  }, [pulse])
  return (
    <View style={styles.box}>
      {[purple, pink].map((picture, index) => (
        <Animated.Image
          key={index}
          source={picture}
          style={[
            styles.bubble,
            {
              opacity: along(pulse, index / 2, angle => 0.65 - 0.35 * Math.sin(angle)),
              transform: [
                { translateX: along(pulse, index / 2, angle => W(28) * Math.cos(angle)) },
                { scale: along(pulse, index / 2, angle => 0.73684 - 0.26316 * Math.sin(angle)) },
              ],
            },
          ]}
        />
      ))}
    </View>
  )
}

const styles = responsiveStyles(() => ({
  box: { width: W(132), height: W(60), pointerEvents: 'none' },
  bubble: { position: 'absolute', top: W(7), left: W(43), width: W(46), height: W(46) },
}))
