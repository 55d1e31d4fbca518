import { useEffect, useState } from 'react'
import { Animated, Easing } from 'react-native'

/** Milliseconds, as long as the keyboard's own animation. */
const DURATION = 250

/** Moves the content above it out of the keyboard's way, in step with the keyboard. */
export function KeyboardSpacer({ height }: { height: number }) {
  const [room] = useState(() => new Animated.Value(height))
  useEffect(() => {
    const movement = Animated.timing(room, {
      toValue: height,
      duration: DURATION,
      easing: Easing.out(Easing.cubic),
      // The native driver can't animate heights.
      useNativeDriver: false,
    })
    movement.start()
    return () => movement.stop()
  }, [room, height])
  return <Animated.View style={{ height: room }} />
}
