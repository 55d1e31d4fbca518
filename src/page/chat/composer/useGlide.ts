import { useEffect, useState } from 'react'
import { Animated } from 'react-native'
import { KEYBOARD_MOVEMENT } from './keyboardMovement'

/** Animates to each new value in step with the keyboard. */
export function useGlide(toValue: number, useNativeDriver = true): Animated.Value {
  const [value] = useState(() => new Animated.Value(toValue))
  useEffect(() => {
    const glide = Animated.timing(value, { toValue, ...KEYBOARD_MOVEMENT, useNativeDriver })
    glide.start()
    return () => glide.stop()
  }, [value, toValue, useNativeDriver])
  return value
}
