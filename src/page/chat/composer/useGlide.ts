import { useEffect, useState } from 'react'
import { Animated, Easing } from 'react-native'

/** The keyboard's own way of moving, so that nothing comes apart from it. */
const KEYBOARD = { duration: 250, easing: Easing.bezier(0.2, 0.8, 0.2, 1) }

/** A length that moves to its next value as the keyboard does. */
export function useGlide(length: number, useNativeDriver = true): Animated.Value {
  const [value] = useState(() => new Animated.Value(length))
  useEffect(() => {
    const glide = Animated.timing(value, { toValue: length, ...KEYBOARD, useNativeDriver })
    glide.start()
    return () => glide.stop()
  }, [value, length, useNativeDriver])
  return value
}
