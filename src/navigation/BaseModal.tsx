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
  /**
   * Closes the modal, then calls `after`, in which the component that renders the modal has to remove it: otherwise it
   * opens again.
   */
  hide(after?: () => void): void
}

interface BaseModalProps {
  ref?: Ref<BaseModalHandle>
  /** False closes the modal. It is open by default. */
  visible?: boolean
  /** How the content appears and disappears. The backdrop always fades. */
  animation?: 'fade' | 'slide' | 'none'
  /** For content that moves by itself: replaces `animation` by the value that it moves with. */
  presence?: Presence
  backdropColor?: string
  /** Called for the back key, which otherwise does nothing. */
  onBackPress?: () => void
  /** Called once the modal has closed because `visible` became false. */
  onClose?: () => void
  children?: ReactNode
}

/** Milliseconds; a modal inside another one is removed some renders later. */
const REMOVED_WITHIN = 100

/** Covers the screen that it is rendered in, and blocks its touches. The base of all dialogs and sheets. */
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
  /** How often `hide` has closed the modal. */
  const [timesHidden, setTimesHidden] = useState(0)
  const closed = useEffectEvent(() => onClose?.())
  const opening = useRef(new Scope())
  /** Runs once the modal has closed. */
  const next = useRef<() => void>(undefined)
  const goOn = useRef(() => {
    const after = next.current
    next.current = undefined
    after?.()
  }).current

  const leave = (after?: () => void) => {
    // The modal may be closed before its opening animation has begun.
    opening.current.end()
    setLeaving(true)
    presence.close(isAnimated, after)
  }
  useImperativeHandle(ref, () => ({
    hide(after) {
      next.current = after
      leave(() => {
        goOn()
        new Scope().after(REMOVED_WITHIN, () => setTimesHidden(times => times + 1))
      })
    },
  }))
  // The user's choice counts even if the screen closes during the animation: `after` runs then, too.
  useEffect(() => goOn, [goOn])

  if (visible && !isDrawn) setDrawn(true)
  // A modal that is still rendered after `hide` is wanted: closed, it would be invisible and still take all touches.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs only when `visible` changes, and after `hide`
  useEffect(() => {
    if (visible) {
      setLeaving(false)
      const scope = new Scope()
      opening.current = scope
      // The animation starts after the first frame: large content takes a moment to draw, and would jump instead of
      // moving.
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
  }, [visible, timesHidden])

  if (!isDrawn) return null
  const { value } = presence
  const translateY = value.interpolate({
    inputRange: [0, 1],
    outputRange: [animation === 'slide' ? height : 12, 0],
  })
  const moving = {
    fade: { opacity: value, transform: [{ translateY }] },
    // The distance to slide is only known after the first layout.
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
