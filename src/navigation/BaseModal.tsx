import {
  type ReactNode,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react'
import { Animated, StyleSheet, View } from 'react-native'
import { Scope } from '../core/Scope'
import { Presence } from './Presence'
import { Layer } from './toolkit/Layers'

export interface BaseModalHandle {
  /** Leaves, then runs what follows. Who drew the modal takes it away. */
  hide(after?: () => void): void
}

interface BaseModalProps {
  ref?: Ref<BaseModalHandle>
  /** False lets it leave; a modal that is mounted without it is there. */
  visible?: boolean
  /** How its content comes and goes; the backdrop always fades. */
  animation?: 'fade' | 'slide' | 'none'
  /** For content that moves by itself: what it moves with, in place of `animation`. */
  presence?: Presence
  backdropColor?: string
  /** The back key; without it the key does nothing. */
  onBackPress?: () => void
  /** It has left after `visible` turned false. */
  onClose?: () => void
  children?: ReactNode
}

/** Draws over the whole screen on which it is written, and keeps every touch from it: what dialogs and sheets stand in. */
export function BaseModal({
  ref,
  visible = true,
  animation = 'fade',
  presence: given,
  backdropColor = 'transparent',
  onBackPress,
  onClose,
  children,
}: BaseModalProps) {
  const [own] = useState(() => new Presence())
  const presence = given ?? own
  const isAnimated = given !== undefined || animation !== 'none'
  const [height, setHeight] = useState(0)
  const [isDrawn, setDrawn] = useState(visible)
  const [isLeaving, setLeaving] = useState(false)
  const closed = useEffectEvent(() => onClose?.())
  const opening = useRef(new Scope())
  /** What follows once it has left. */
  const next = useRef<() => void>(undefined)
  const goOn = useRef(() => {
    const after = next.current
    next.current = undefined
    after?.()
  }).current

  const leave = (after?: () => void) => {
    // It may be sent away before it has begun to come.
    opening.current.end()
    setLeaving(true)
    presence.close(isAnimated, after)
  }
  useImperativeHandle(ref, () => ({
    hide(after) {
      next.current = after
      leave(goOn)
    },
  }))
  // What was chosen holds, even if the screen goes before the dialog has moved away.
  useEffect(() => goOn, [goOn])

  if (visible && !isDrawn) setDrawn(true)
  // biome-ignore lint/correctness/useExhaustiveDependencies: it moves when it comes and when it goes
  useEffect(() => {
    if (visible) {
      setLeaving(false)
      const scope = new Scope()
      opening.current = scope
      // Once its first picture stands: what is large takes a moment to draw, and would jump instead of moving.
      let frame = requestAnimationFrame(() => {
        frame = requestAnimationFrame(() => presence.open(isAnimated))
      })
      scope.own(() => cancelAnimationFrame(frame))
      return scope.end
    }
    if (isDrawn)
      leave(() => {
        setDrawn(false)
        closed()
      })
  }, [visible])

  if (!isDrawn) return null
  const { value } = presence
  const translateY = value.interpolate({
    inputRange: [0, 1],
    outputRange: [animation === 'slide' ? height : 12, 0],
  })
  const moving = {
    fade: { opacity: value, transform: [{ translateY }] },
    // Its place is known after the first layout.
    slide: { opacity: height ? 1 : 0, transform: [{ translateY }] },
    none: { opacity: value },
  }[animation]
  return (
    <Layer isLeaving={isLeaving} onBack={onBackPress}>
      <View style={StyleSheet.absoluteFill} onLayout={event => setHeight(event.nativeEvent.layout.height)}>
        <Animated.View
          style={[StyleSheet.absoluteFill, { backgroundColor: backdropColor, opacity: value }]}
        />
        <Animated.View style={[styles.content, !given && moving]}>{children}</Animated.View>
      </View>
    </Layer>
  )
}

const styles = StyleSheet.create({ content: { flex: 1 } })
