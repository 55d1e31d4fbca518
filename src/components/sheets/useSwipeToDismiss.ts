import { useRef, useState } from 'react'
import { type GestureResponderEvent, PanResponder, type PanResponderGestureState } from 'react-native'
import { SECOND } from '../../core/time'
import type { Presence } from '../../navigation/Presence'

interface SwipeOptions {
  presence: Presence
  /** The direction in which the sheet or drawer leaves. */
  towards: 'down' | 'left' | 'right'
  /** Points that it travels until it is out of view. */
  distance: number
  /** Without it swiping is off. */
  onDismiss?: () => void
  /** Fires for each touch, even if no swipe follows. */
  onTouch?: (event: GestureResponderEvent) => void
  /** False leaves the swipe to the content, a scrolling list for instance. */
  isFree?: () => boolean
}

/** Points; a press that moves less is a tap, also by a trembling finger. */
const SLACK = 16
/** Points per millisecond from which a swipe counts as a flick. */
const FLICK = 0.5

/**
 * Returns the touch handlers that let the user swipe a sheet or drawer away. It follows the finger, closes after a
 * flick or more than half of the way, and otherwise returns.
 */
export function useSwipeToDismiss(options: SwipeOptions) {
  const current = useRef(options)
  current.current = options
  const [responder] = useState(() => {
    let held = 1
    /** Distance and speed (points per millisecond) towards the edge, and the distance across. */
    const swipeOf = ({ dx, dy, vx, vy }: PanResponderGestureState) => {
      const { towards } = current.current
      if (towards === 'down') return { way: dy, speed: vy, beside: Math.abs(dx) }
      const sign = towards === 'left' ? -1 : 1
      return { way: sign * dx, speed: sign * vx, beside: Math.abs(dy) }
    }
    const comeBack = () => {
      const { presence } = current.current
      if (!presence.isClosing) presence.open()
    }
    return PanResponder.create({
      onStartShouldSetPanResponderCapture(event) {
        current.current.onTouch?.(event)
        return false
      },
      onMoveShouldSetPanResponder(_event, gesture) {
        const { onDismiss, presence, isFree = () => true } = current.current
        const { way, beside } = swipeOf(gesture)
        return !!onDismiss && !presence.isClosing && isFree() && way > SLACK && way > beside
      },
      onPanResponderGrant() {
        held = 1
        // The opening animation may still be running: continues from its present position.
        current.current.presence.value.stopAnimation(part => {
          held = part
        })
      },
      onPanResponderMove(_event, gesture) {
        const { presence, distance } = current.current
        presence.hold(held - swipeOf(gesture).way / distance)
      },
      onPanResponderTerminationRequest: () => false,
      onPanResponderTerminate: comeBack,
      onPanResponderRelease(_event, gesture) {
        const { presence, distance, onDismiss } = current.current
        const { way, speed } = swipeOf(gesture)
        if (presence.isClosing) return
        presence.letGo((-speed * SECOND) / distance)
        if (speed > FLICK || (way > distance / 2 && speed > -FLICK)) onDismiss?.()
        // The owner may keep it open, or decide later.
        comeBack()
      },
    })
  })
  return responder.panHandlers
}
