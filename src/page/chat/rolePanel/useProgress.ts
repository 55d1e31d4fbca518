import { useEffect, useEffectEvent, useState } from 'react'
import { Animated, Easing } from 'react-native'

/**
 * Animates to 1 on opening and to 0 on closing. `onClosed` is called after closing, unless it was opened again
 * meanwhile.
 */
export function useProgress(isOpen: boolean, onClosed?: () => void) {
  const [progress] = useState(() => new Animated.Value(isOpen ? 1 : 0))
  const closed = useEffectEvent(() => onClosed?.())
  useEffect(() => {
    const movement = Animated.timing(progress, {
      toValue: isOpen ? 1 : 0,
      duration: isOpen ? 240 : 200,
      easing: Easing.inOut(Easing.cubic),
      useNativeDriver: true,
    })
    movement.start(({ finished }) => finished && !isOpen && closed())
    return () => movement.stop()
  }, [isOpen, progress])
  return progress
}
