import { type ComponentRef, type RefObject, useRef } from 'react'
import type { View } from 'react-native'
import { W } from '../../look/LayoutScale'
import type { Presence } from '../../navigation/Presence'
import { useSwipeToDismiss } from './useSwipeToDismiss'

interface DraggedSheet {
  presence: Presence
  surface: RefObject<ComponentRef<typeof View> | null>
  /** Points that the sheet travels until it is out of view. */
  distance: number
  /** Scroll offset of the sheet's content; undefined if the content handles its own scrolling. */
  scrolled?: RefObject<number>
  /** Without it the sheet can't be swiped away. */
  onDismiss?: () => void
}

/** Height of the area at the top where a sheet can always be dragged, in design units. */
const HEAD = 110

/**
 * Returns the touch handlers for swiping a sheet down: from its top area, or from anywhere while its content is
 * scrolled to the top.
 */
export function useSheetDrag({ surface, scrolled, ...sheet }: DraggedSheet) {
  const isAtHead = useRef(false)
  return useSwipeToDismiss({
    ...sheet,
    towards: 'down',
    onTouch({ nativeEvent: { pageY } }) {
      isAtHead.current = false
      surface.current?.measureInWindow((_x, top) => {
        isAtHead.current = pageY < top + W(HEAD)
      })
    },
    isFree: () => isAtHead.current || (scrolled !== undefined && scrolled.current <= 0),
  })
}
