import { useRef, useState } from 'react'
import { type GestureResponderEvent, PanResponder, type PanResponderGestureState } from 'react-native'
import { SECOND } from '../../core/time'
import type { Presence } from '../../navigation/Presence'

interface PulledThing {
  presence: Presence
  /** The way on which it leaves. */
  towards: 'down' | 'left' | 'right'
  /** How far it travels until it is gone, in points. */
  distance: number
  /** Without it the thing can't be pulled away. */
  onDismiss?: () => void
  /** A finger has come down on it. */
  onTouch?: (event: GestureResponderEvent) => void
  /** Whether the finger takes the thing along, and not what lies in it. */
  isFree?: () => boolean
}

/** A press that moves less is a tap. */
const SLACK = 6
/** Points a millisecond: as fast as a flick. */
const FLICK = 0.5

/**
 * A finger that pulls a sheet or drawer to where it came from takes it along. Let go with a flick, or far enough away, it
 * closes; else it comes back.
 */
export function usePullAway(thing: PulledThing) {
  const current = useRef(thing)
  current.current = thing
  const [responder] = useState(() => {
    let held = 1
    /** How far it has been pulled, how fast in points a millisecond, and how far beside that. */
    const pullOf = ({ dx, dy, vx, vy }: PanResponderGestureState) => {
      const { towards } = current.current
      if (towards === 'down') return { way: dy, speed: vy, beside: Math.abs(dx) }
      const sign = towards === 'left' ? -1 : 1
      return { way: sign * dx, speed: sign * vx, beside: Math.abs(dy) }
    }
    return PanResponder.create({
      onStartShouldSetPanResponderCapture(event) {
        current.current.onTouch?.(event)
        return false
      },
      onMoveShouldSetPanResponder(_event, gesture) {
        const { onDismiss, presence, isFree = () => true } = current.current
        const { way, beside } = pullOf(gesture)
        return !!onDismiss && !presence.isClosing && isFree() && way > SLACK && way > beside
      },
      onPanResponderGrant() {
        held = 1
        // It may still be on its way in.
        current.current.presence.value.stopAnimation(part => {
          held = part
        })
      },
      onPanResponderMove(_event, gesture) {
        const { presence, distance } = current.current
        presence.hold(held - pullOf(gesture).way / distance)
      },
      onPanResponderTerminationRequest: () => false,
      onPanResponderTerminate: () => current.current.presence.open(),
      onPanResponderRelease(_event, gesture) {
        const { presence, distance, onDismiss } = current.current
        const { way, speed } = pullOf(gesture)
        presence.letGo((-speed * SECOND) / distance)
        if (speed > FLICK || (way > distance / 2 && speed > -FLICK)) onDismiss?.()
        // Its owner may want to keep it, or take a moment to decide.
        if (!presence.isClosing) presence.open()
      },
    })
  })
  return responder.panHandlers
}
