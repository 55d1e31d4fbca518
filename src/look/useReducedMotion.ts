import { useEffect, useState } from 'react'
import { AccessibilityInfo } from 'react-native'
import { background } from '../core/background'

/**
 * Returns the system's setting for reduced motion, with which elements fade instead of moving. Until the setting is
 * known, `meanwhile` is returned.
 */
export function useReducedMotion(meanwhile = false): boolean {
  const [isReduced, setReduced] = useState(meanwhile)
  useEffect(() => {
    background(AccessibilityInfo.isReduceMotionEnabled().then(setReduced), 'asking for reduced motion')
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', setReduced)
    return () => subscription.remove()
  }, [])
  return isReduced
}
