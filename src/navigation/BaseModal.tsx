import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react'
import { Animated, Easing, StyleSheet, View } from 'react-native'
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
  backdropColor?: string
  /** The back key; without it the key does nothing. */
  onBackPress?: () => void
  /** It has left after `visible` turned false. */
  onClose?: () => void
  children?: ReactNode
}

const ENTRY = 250
const EXIT = (ENTRY * 2) / 3

/** Draws over the whole screen on which it is written, and keeps every touch from it: what dialogs and sheets stand in. */
export function BaseModal({
  ref,
  visible = true,
  animation = 'fade',
  backdropColor = 'transparent',
  onBackPress,
  onClose,
  children,
}: BaseModalProps) {
  const [presence] = useState(() => new Animated.Value(0))
  const [height, setHeight] = useState(0)
  const [isDrawn, setDrawn] = useState(visible)
  const closed = useRef(onClose)
  closed.current = onClose

  const move = (toValue: 0 | 1, then?: () => void) => {
    const duration = animation === 'none' ? 0 : toValue ? ENTRY : EXIT
    Animated.timing(presence, {
      toValue,
      duration,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: true,
    }).start(({ finished }) => finished && then?.())
  }
  useImperativeHandle(ref, () => ({ hide: after => move(0, after) }))

  if (visible && !isDrawn) setDrawn(true)
  // biome-ignore lint/correctness/useExhaustiveDependencies: it moves when it comes and when it goes
  useEffect(() => {
    if (visible) move(1)
    else if (isDrawn)
      move(0, () => {
        setDrawn(false)
        closed.current?.()
      })
  }, [visible])

  if (!isDrawn) return null
  const distance = animation === 'slide' ? height : 12
  const translateY = presence.interpolate({ inputRange: [0, 1], outputRange: [distance, 0] })
  return (
    <Layer onBack={onBackPress}>
      <View style={StyleSheet.absoluteFill} onLayout={event => setHeight(event.nativeEvent.layout.height)}>
        <Animated.View
          style={[StyleSheet.absoluteFill, { backgroundColor: backdropColor, opacity: presence }]}
        />
        <Animated.View
          style={[
            styles.content,
            animation !== 'none' && { transform: [{ translateY }] },
            // Its place is known after the first layout.
            animation === 'slide' ? { opacity: height ? 1 : 0 } : { opacity: presence },
          ]}
        >
          {children}
        </Animated.View>
      </View>
    </Layer>
  )
}

const styles = StyleSheet.create({ content: { flex: 1 } })
