import { useEffect, useState } from 'react'
import { AccessibilityInfo } from 'react-native'
import { background } from '../core/background'

/** Whether the person asked the system for less motion: things then fade instead of travelling. */
export function useLessMotion(): boolean {
  const [isLess, setLess] = useState(false)
  useEffect(() => {
    background(AccessibilityInfo.isReduceMotionEnabled().then(setLess), 'asking for less motion')
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', setLess)
    return () => subscription.remove()
  }, [])
  return isLess
}
