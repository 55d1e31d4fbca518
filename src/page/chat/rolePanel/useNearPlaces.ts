import { useState } from 'react'
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native'

/** The strip is drawn anew after so many places, not at each. */
const STEP = 5

/** Which places of a strip are drawn: those in sight, and about as many to each side. It may have hundreds. */
export function useNearPlaces(inSight: number, placeWidth: number) {
  const [first, setFirst] = useState(0)
  const [isReturning, setReturning] = useState(false)
  const look = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const place = Math.max(0, Math.floor(nativeEvent.contentOffset.x / placeWidth))
    setFirst(place - (place % STEP))
  }
  return {
    isNear: (place: number) =>
      [first, isReturning ? 0 : first].some(
        from => place >= from - inSight && place < from + STEP + 2 * inSight,
      ),
    /** The strip rolls back to its start: what it passes on the way isn't drawn. */
    returns: () => setReturning(first > 0),
    /** It begins anew. */
    reset: () => setFirst(0),
    strip: {
      scrollEventThrottle: 50,
      onScroll: isReturning ? undefined : look,
      onScrollBeginDrag: () => setReturning(false),
      onMomentumScrollEnd(event: NativeSyntheticEvent<NativeScrollEvent>) {
        setReturning(false)
        look(event)
      },
    },
  }
}
