import { type ComponentRef, useRef, useState } from 'react'
import { Animated, type GestureResponderEvent, PanResponder, type View } from 'react-native'
import type { Id } from '../../../core/ids'
import { W } from '../../../look/LayoutScale'
import { HapticModule } from '../../../native/haptics'
import type { UserPhoto } from '../Studio'

/** Of a portrait, in design units. */
export const TILE = { width: 160, height: 220 }
/** The bar at the sheet's lower end on which portraits are dropped. */
export const DROP_ZONE = 130

export type PhotoDrag = ReturnType<typeof usePhotoDrag>

/** A finger that rests on a portrait lifts it; dropped at the sheet's lower end, it is deleted. */
export function usePhotoDrag(remove: (photoId: Id) => void) {
  /** Covers the sheet: the lifted portrait moves in it. */
  const sheet = useRef<ComponentRef<typeof View>>(null)
  const place = useRef({ left: 0, top: 0, bottom: 0 })
  const [lifted, setLifted] = useState<UserPhoto>()
  const [isOverZone, setOverZone] = useState(false)
  const [position] = useState(() => new Animated.ValueXY())
  // Handlers outlive the drawing that they were made in.
  const now = useRef({ lifted, isOverZone, isMoving: false, wasOutside: false, remove })
  Object.assign(now.current, { lifted, isOverZone, remove })

  const follow = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => {
    const { left, top, bottom } = place.current
    position.setValue({ x: pageX - left - W(TILE.width) / 2, y: pageY - top - W(TILE.height) / 2 })
    const isLow = bottom > 0 && pageY + W(TILE.height) / 2 >= bottom - W(DROP_ZONE)
    if (!isLow) now.current.wasOutside = true
    // On a low screen portraits stand where the bar comes: lifted there, they are only dropped after a way out and back.
    setOverZone(isLow && now.current.wasOutside)
  }
  const drop = () => {
    now.current.isMoving = false
    setLifted(undefined)
    setOverZone(false)
  }
  const latest = useRef({ follow, drop })
  latest.current = { follow, drop }

  const [{ panHandlers }] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponderCapture: () => now.current.lifted !== undefined,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: () => {
        now.current.isMoving = true
      },
      onPanResponderMove: event => latest.current.follow(event),
      onPanResponderRelease: () => {
        const { lifted, isOverZone, remove } = now.current
        latest.current.drop()
        if (lifted && isOverZone) remove(lifted.photoId)
      },
      onPanResponderTerminate: () => latest.current.drop(),
    }),
  )

  return {
    sheet,
    panHandlers,
    position,
    lifted,
    isOverZone,
    lift(photo: UserPhoto, event: GestureResponderEvent) {
      HapticModule.impactLight()
      const { pageX, pageY } = event.nativeEvent
      sheet.current?.measureInWindow((left, top, _width, height) => {
        place.current = { left, top, bottom: top + height }
        now.current.wasOutside = false
        follow({ nativeEvent: { pageX, pageY } } as GestureResponderEvent)
        setLifted(photo)
      })
    },
    /** The finger has left the portrait: for good, unless it carries it. */
    letGo: () =>
      requestAnimationFrame(() => {
        if (!now.current.isMoving) drop()
      }),
  }
}
