import { useEffect, useEffectEvent, useState } from 'react'
import { Animated, type EasingFunction } from 'react-native'
import { Scope } from '../../../core/Scope'

interface FadeOut {
  duration: number
  easing: EasingFunction
  /** Least time in milliseconds that the cover is shown: a shorter one would flicker. */
  stays?: number
}

/**
 * Returns the opacity of a cover over the scene. It fades out once `isHiding` is set, and `onGone` is called at the
 * end.
 */
export function useFadeOut(isHiding: boolean, onGone: () => void, { duration, easing, stays = 0 }: FadeOut) {
  const [opacity] = useState(() => new Animated.Value(1))
  const [since] = useState(() => performance.now())
  const gone = useEffectEvent(onGone)
  useEffect(() => {
    // A cover that is needed again while it fades is fully opaque at once.
    if (!isHiding) return opacity.setValue(1)
    const life = new Scope()
    life.after(Math.max(0, since + stays - performance.now()), () =>
      Animated.timing(opacity, { toValue: 0, duration, easing, useNativeDriver: true }).start(
        ({ finished }) => finished && gone(),
      ),
    )
    life.own(() => opacity.stopAnimation())
    return life.end
  }, [isHiding, opacity, since, stays, duration, easing])
  return opacity
}
