import { useEffect, useState } from 'react'
import { ActivityIndicator, Animated, StyleSheet } from 'react-native'

/** What comes sooner needs no announcement. */
const DELAY = 250
const ENTRY = 200

/** Fills its parent and says that something is on its way, unless it is there at once. */
export function LateSpinner({ color }: { color: string }) {
  const [opacity] = useState(() => new Animated.Value(0))
  useEffect(() => {
    const entry = Animated.timing(opacity, {
      toValue: 1,
      delay: DELAY,
      duration: ENTRY,
      useNativeDriver: true,
    })
    entry.start()
    return entry.stop
  }, [opacity])
  return (
    <Animated.View style={[styles.fill, { opacity }]}>
      <ActivityIndicator size="large" color={color} />
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  fill: {
    ...StyleSheet.absoluteFill,
    justifyContent: 'center',
    alignItems: 'center',
    pointerEvents: 'none',
  },
})
