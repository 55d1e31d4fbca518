import { useState } from 'react'
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native'

/** Places to scroll before the panel renders again. */
const STEP = 5

/**
 * Decides which places of the role panel are rendered: the visible ones, and about as many on each side. There may be
 * hundreds.
 */
export function useNearPlaces(inSight: number, placeWidth: number) {
  const [first, setFirst] = useState(0)
  const [isReturning, setReturning] = useState(false)
  const look = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const place = Math.max(0, Math.floor(nativeEvent.contentOffset.x / placeWidth))
    setFirst(place - (place % STEP))
  }
  const arrive = (event: NativeSyntheticEvent<NativeScrollEvent>) => {
    setReturning(false)
    look(event)
  }
  return {
    isNear: (place: number) =>
      [first, isReturning ? 0 : first].some(
        from => place >= from - inSight && place < from + STEP + 2 * inSight,
      ),
    /** Call before scrolling back to the start: the places in between aren't rendered. */
    returns: () => setReturning(first > 0),
    reset: () => setFirst(0),
    strip: {
      scrollEventThrottle: 50,
      onScroll: isReturning ? undefined : look,
      // On Android scrolling by script has no end: the next drag tells where the panel stands.
      onScrollBeginDrag: arrive,
      onMomentumScrollEnd: arrive,
    },
  }
}
