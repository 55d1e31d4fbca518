import { type ReactNode, useEffect, useRef, useState } from 'react'
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native'
import { type TapEvent, TapTarget } from '../../components/basic/TapTarget'
import { Timeout_of_Debounce } from '../../components/buttons/DebounceButton'
import { DriftingCamera } from '../../components/camera/DriftingCamera'
import { OVERSIZE } from '../../components/camera/drift'
import { movedByFingers, STILL } from '../../components/camera/Fingers'
import { W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { useReducedMotion } from '../../look/useReducedMotion'

interface DriftingMediumProps {
  onTap(): void
  /** Fills a square that is larger than the screen, so that the camera can move. */
  children: ReactNode
}

/** Moves a camera slowly over a picture or video; fingers pan and zoom. */
export function DriftingMedium({ onTap, children }: DriftingMediumProps) {
  const window = useWindowDimensions()
  const [room, setRoom] = useState({ width: window.width, height: window.height })
  const side = OVERSIZE * Math.max(room.width, room.height)
  const tap = useRef(onTap)
  tap.current = onTap
  const [{ camera, touches }] = useState(() => {
    const camera = new DriftingCamera()
    // Before the first render: what moves a native view that isn't mounted yet may be lost.
    camera.fit({ ...room, side, stand: 'drift' })
    const target = new TapTarget()
    const movable = {
      hold: () => camera.hold(),
      follow: camera.follow.bind(camera),
      letGo: camera.letGo.bind(camera),
      tapped(event: TapEvent) {
        camera.letGo(STILL)
        if (target.accepts(event, Timeout_of_Debounce)) tap.current()
      },
    }
    return { camera, touches: movedByFingers(movable, W(6)) }
  })

  // After a rotation the camera starts over: the user's framing was for the old screen.
  useEffect(() => {
    // At the top it forgets its drift, and then begins in the middle again.
    camera.fit({ ...room, side, stand: 'top' })
    camera.fit({ ...room, side, stand: 'drift' })
    camera.frame()
  }, [camera, room, side])

  const isStill = useReducedMotion()
  useEffect(() => (isStill ? undefined : camera.start()), [camera, isStill])

  return (
    <View
      testID="medium"
      style={styles.room}
      onLayout={({ nativeEvent: { layout } }) =>
        setRoom(before =>
          before.width === layout.width && before.height === layout.height
            ? before
            : { width: layout.width, height: layout.height },
        )
      }
      {...touches}
    >
      <Animated.View style={[styles.medium, { width: side, height: side, transform: camera.transform }]}>
        {children}
      </Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({
  room: { flex: 1, overflow: 'hidden', backgroundColor: Palette.dark },
  medium: { pointerEvents: 'none' },
})
