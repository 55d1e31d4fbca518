import { useEffect, useEffectEvent, useState } from 'react'
import { Animated, Easing } from 'react-native'

/** Goes to 1 while something is open and back to 0 when it closes; `onClosed` follows a close that was not taken back. */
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
