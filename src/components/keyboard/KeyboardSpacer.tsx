import { useEffect, useState } from 'react'
import { Animated, Easing } from 'react-native'

/** As fast as the keyboard itself. */
const DURATION = 250

/** Keeps what stands above it clear of the keyboard, and moves along with it. */
export function KeyboardSpacer({ height }: { height: number }) {
  const [room] = useState(() => new Animated.Value(height))
  useEffect(() => {
    const movement = Animated.timing(room, {
      toValue: height,
      duration: DURATION,
      easing: Easing.out(Easing.cubic),
      // Heights can't be moved without the script.
      useNativeDriver: false,
    })
    movement.start()
    return () => movement.stop()
  }, [room, height])
  return <Animated.View style={{ height: room }} />
}
