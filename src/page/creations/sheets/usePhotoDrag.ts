import { type ComponentRef, useRef, useState } from 'react'
import { Animated, type GestureResponderEvent, PanResponder, type View } from 'react-native'
import { navigationKeysHeight } from '../../../components/safeArea/hasNavigationKeys'
import type { Id } from '../../../core/ids'
import { W } from '../../../look/LayoutScale'
import { HapticModule } from '../../../native/haptics'
import { measureInWindow, type SeenView } from '../../touch/measureInWindow'
import type { UserPhoto } from '../Studio'

/** Size of a portrait in design units. */
export const TILE = { width: 160, height: 220 }
/** Size of a dragged portrait compared with its tile. */
export const LIFTED_SCALE = 1.1
/** In design units, without what navigation keys cover. */
const DROP_ZONE = 130

/** Size of the bar for deleting, in points. Its words stand above Android's navigation keys. */
export function dropZone() {
  const keys = navigationKeysHeight()
  return { height: W(DROP_ZONE) + keys, paddingBottom: keys }
}

export type PhotoDrag = ReturnType<typeof usePhotoDrag>

/** Lifts a portrait after a long press, and deletes it if it is dropped on the bar at the sheet's lower end. */
export function usePhotoDrag(remove: (photoId: Id) => void) {
  /** A view over the whole screen, in which the lifted portrait moves. */
  const screen = useRef<ComponentRef<typeof View>>(null)
  /** A view over the sheet; the bar is at its lower end. */
  const sheet = useRef<ComponentRef<typeof View>>(null)
  /** Points from the finger to the portrait's upper left corner in `screen`, and to its lower edge in the window. */
  const grip = useRef({ x: 0, y: 0, lowerEdge: 0 })
  /** Upper edge of the bar in the window, in points. */
  const zoneTop = useRef(Number.POSITIVE_INFINITY)
  const [lifted, setLifted] = useState<UserPhoto>()
  const [isOverZone, setOverZone] = useState(false)
  const [position] = useState(() => new Animated.ValueXY())
  // The gesture handlers are created once, and read the latest values here.
  const now = useRef({ lifted, isOverZone, isHeld: false, isMoving: false, wasOutside: false, remove })
  Object.assign(now.current, { lifted, isOverZone, remove })

  const follow = ({ pageX, pageY }: { pageX: number; pageY: number }) => {
    const { x, y, lowerEdge } = grip.current
    position.setValue({ x: pageX + x, y: pageY + y })
    const isLow = pageY + lowerEdge >= zoneTop.current
    if (!isLow) now.current.wasOutside = true
    // On a low screen the bar covers the portraits: one lifted there must leave the bar before it can be deleted.
    setOverZone(isLow && now.current.wasOutside)
  }
  const drop = () => {
    Object.assign(now.current, { isHeld: false, isMoving: false })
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
      onPanResponderMove: ({ nativeEvent }) => latest.current.follow(nativeEvent),
      onPanResponderRelease: () => {
        const { lifted, isOverZone, remove } = now.current
        latest.current.drop()
        if (lifted && isOverZone) remove(lifted.photoId)
      },
      onPanResponderTerminate: () => latest.current.drop(),
    }),
  )

  return {
    screen,
    sheet,
    panHandlers,
    position,
    lifted,
    isOverZone,
    async lift(photo: UserPhoto, tile: SeenView, { nativeEvent }: GestureResponderEvent) {
      const { pageX, pageY } = nativeEvent
      HapticModule.impactLight()
      Object.assign(now.current, { isHeld: true, wasOutside: false })
      const [from, over, below] = await Promise.all(
        [tile, screen.current!, sheet.current!].map(measureInWindow),
      )
      // The finger may have left meanwhile.
      if (!from || !over || !below || !now.current.isHeld) return
      const lowerEdge = from.y + (from.height * (1 + LIFTED_SCALE)) / 2
      grip.current = { x: from.x - over.x - pageX, y: from.y - over.y - pageY, lowerEdge: lowerEdge - pageY }
      zoneTop.current = below.y + below.height - dropZone().height
      follow({ pageX, pageY })
      setLifted(photo)
    },
    /** Called when the finger leaves the tile, which also happens when a drag begins. */
    letGo: () =>
      requestAnimationFrame(() => {
        if (!now.current.isMoving) drop()
      }),
  }
}
