import { type ComponentProps, type ComponentRef, useState } from 'react'
import { type LayoutChangeEvent, TouchableOpacity as PlainTouchableOpacity } from 'react-native'

/** Phones know a touchable's `accessibilityRole` alone. */
type Props = Omit<ComponentProps<typeof PlainTouchableOpacity>, 'role'>

/** In points. */
const FINGERTIP = 44

const missing = (length: number) => (length > 0 ? Math.max(0, (FINGERTIP - length) / 2) : 0)

/**
 * A touchable that dims as much as the whole app does. What is smaller than a fingertip can be touched beside it too:
 * where two of them nearly touch each other, a `hitSlop` says how they share the room. A screen reader calls what can be
 * pressed a button.
 */
export function TouchableOpacity(props: Props) {
  const [x, setX] = useState(0)
  const [y, setY] = useState(0)
  const measure = (event: LayoutChangeEvent) => {
    const { width, height } = event.nativeEvent.layout
    setX(missing(width))
    setY(missing(height))
    props.onLayout?.(event)
  }
  return (
    <PlainTouchableOpacity
      activeOpacity={0.7}
      hitSlop={x || y ? { left: x, right: x, top: y, bottom: y } : undefined}
      {...props}
      accessibilityRole={props.accessibilityRole ?? (props.onPress ? 'button' : undefined)}
      onLayout={measure}
    />
  )
}
export type TouchableOpacity = ComponentRef<typeof PlainTouchableOpacity>
