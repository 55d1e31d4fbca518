import { useEffect, useState } from 'react'
import { Animated } from 'react-native'
import { KEYBOARD_MOVEMENT } from './keyboardMovement'

/** A length that moves to its next value as the keyboard does. */
export function useGlide(length: number, useNativeDriver = true): Animated.Value {
  const [value] = useState(() => new Animated.Value(length))
  useEffect(() => {
    const glide = Animated.timing(value, { toValue: length, ...KEYBOARD_MOVEMENT, useNativeDriver })
    glide.start()
    return () => glide.stop()
  }, [value, length, useNativeDriver])
  return value
}
