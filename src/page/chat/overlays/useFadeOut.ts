import { useEffect, useEffectEvent, useState } from 'react'
import { Animated, type EasingFunction } from 'react-native'
import { Scope } from '../../../core/Scope'

interface FadeOut {
  duration: number
  easing: EasingFunction
  /** It stays at least so long, or it would only flicker. */
  stays?: number
}

/** The opacity of something that covers the scene: it fades once, when it is told to go, and says when it has gone. */
export function useFadeOut(isHiding: boolean, onGone: () => void, { duration, easing, stays = 0 }: FadeOut) {
  const [opacity] = useState(() => new Animated.Value(1))
  const [since] = useState(() => Date.now())
  const gone = useEffectEvent(onGone)
  useEffect(() => {
    // A cover that is called back while it fades stands there whole.
    if (!isHiding) return opacity.setValue(1)
    const life = new Scope()
    life.after(Math.max(0, since + stays - Date.now()), () =>
      Animated.timing(opacity, { toValue: 0, duration, easing, useNativeDriver: true }).start(
        ({ finished }) => finished && gone(),
      ),
    )
    life.own(() => opacity.stopAnimation())
    return life.end
  }, [isHiding, opacity, since, stays, duration, easing])
  return opacity
}
