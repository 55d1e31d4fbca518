import { useEffect, useState } from 'react'
import { AccessibilityInfo } from 'react-native'
import { background } from '../core/background'

/**
 * Returns the system's setting for reduced motion, with which elements fade instead of moving. Until the setting is
 * known, `meanwhile` is returned.
 */
export function useReducedMotion(meanwhile = false): boolean {
  const [isLess, setLess] = useState(meanwhile)
  useEffect(() => {
    background(AccessibilityInfo.isReduceMotionEnabled().then(setLess), 'asking for less motion')
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', setLess)
    return () => subscription.remove()
  }, [])
  return isLess
}
