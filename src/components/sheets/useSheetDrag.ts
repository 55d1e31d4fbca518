import { type ComponentRef, type RefObject, useRef } from 'react'
import type { View } from 'react-native'
import { W } from '../../look/LayoutScale'
import type { Presence } from '../../navigation/Presence'
import { usePullAway } from './usePullAway'

interface DraggedSheet {
  presence: Presence
  surface: RefObject<ComponentRef<typeof View> | null>
  /** How far the sheet travels until it is gone, in points. */
  distance: number
  /** How far its content is scrolled; absent when the content scrolls by itself. */
  scrolled?: RefObject<number>
  /** Without it the sheet can't be pulled away. */
  onDismiss?: () => void
}

/** Where a sheet is taken whose content scrolls by itself: about as high as a title. */
const HEAD = 110

/** Lets a finger pull a sheet down: at its head, or anywhere while its content is at the top. */
export function useSheetDrag({ surface, scrolled, ...sheet }: DraggedSheet) {
  const isAtHead = useRef(false)
  return usePullAway({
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
