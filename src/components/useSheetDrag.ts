import { type ComponentRef, type RefObject, useRef, useState } from 'react'
import { PanResponder, type View } from 'react-native'
import { W } from '../look/LayoutScale'
import type { Presence } from '../navigation/Presence'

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

/** A press that moves less is a tap. */
const SLACK = 6
/** Points a millisecond: as fast as a flick. */
const FLICK = 0.5
/** Where a sheet is taken whose content scrolls by itself: about as high as a title. */
const HEAD = 110

/**
 * A finger that pulls a sheet down takes it along. Let go with a flick, or far enough down, it closes; else it comes
 * back.
 */
export function useSheetDrag(sheet: DraggedSheet) {
  const current = useRef(sheet)
  current.current = sheet
  const [responder] = useState(() => {
    let hold = 1
    let isAtHead = false
    return PanResponder.create({
      onStartShouldSetPanResponderCapture({ nativeEvent: { pageY } }) {
        isAtHead = false
        current.current.surface.current?.measureInWindow((_x, top) => {
          isAtHead = pageY < top + W(HEAD)
        })
        return false
      },
      onMoveShouldSetPanResponder(_event, { dx, dy }) {
        const { onDismiss, presence, scrolled } = current.current
        const isFree = isAtHead || (scrolled !== undefined && scrolled.current <= 0)
        return !!onDismiss && !presence.isClosing && isFree && dy > SLACK && dy > Math.abs(dx)
      },
      onPanResponderGrant() {
        hold = 1
        // It may still be on its way up.
        current.current.presence.value.stopAnimation(part => {
          hold = part
        })
      },
      onPanResponderMove(_event, { dy }) {
        const { presence, distance } = current.current
        presence.hold(hold - dy / distance)
      },
      onPanResponderTerminationRequest: () => false,
      onPanResponderTerminate: () => current.current.presence.open(),
      onPanResponderRelease(_event, { dy, vy }) {
        const { presence, distance, onDismiss } = current.current
        presence.letGo((-vy * 1000) / distance)
        if (vy > FLICK || (dy > distance / 2 && vy > -FLICK)) onDismiss?.()
        // Its owner may want to keep it, or take a moment to decide.
        if (!presence.isClosing) presence.open()
      },
    })
  })
  return responder.panHandlers
}
