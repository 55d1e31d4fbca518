import { useEffect, useState } from 'react'
import { AccessibilityInfo } from 'react-native'
import { background } from '../core/background'

/**
 * Whether the person asked the system for less motion: things then fade instead of travelling. Until the system has
 * answered, `meanwhile` holds.
 */
export function useLessMotion(meanwhile = false): boolean {
  const [isLess, setLess] = useState(meanwhile)
  useEffect(() => {
    background(AccessibilityInfo.isReduceMotionEnabled().then(setLess), 'asking for less motion')
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', setLess)
    return () => subscription.remove()
  }, [])
  return isLess
}
