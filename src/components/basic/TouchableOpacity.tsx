import { type ComponentProps, type ComponentRef, useState } from 'react'
import { type LayoutChangeEvent, TouchableOpacity as PlainTouchableOpacity } from 'react-native'
import { resetShownErrors } from '../../services/Toast'
import { useGhostTapGuard } from './useGhostTapGuard'

/** Native touchables ignore `role`: use `accessibilityRole`. */
type Props = Omit<ComponentProps<typeof PlainTouchableOpacity>, 'role'> & {
  /** Milliseconds after an accepted press in which others are ignored. */
  interval?: number
  /** What a press does, if that can change in place: for 400 ms after a change presses are ignored. */
  meaning?: string
  /** Meaning of the button in whose place this one appears: the first 400 ms count as after a change. */
  replaces?: string
}

/** Smallest touch target, in points. */
const FINGERTIP = 44

const missing = (length: number) => (length > 0 ? Math.max(0, (FINGERTIP - length) / 2) : 0)

/**
 * A touchable with the app's press opacity, announced as a button. The touch target is enlarged to a fingertip's size
 * unless `hitSlop` is given; neighbours that are close to each other need one.
 */
export function TouchableOpacity({ onPress, interval, meaning, replaces, ...props }: Props) {
  const { isNew, touch, press } = useGhostTapGuard(
    event => {
      resetShownErrors()
      onPress?.(event)
    },
    interval,
    meaning,
    replaces,
  )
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
      // Phones go by `disabled`, so that nothing beneath gets the touch; browsers wait for the end of `aria-disabled`.
      {...(isNew && { disabled: props.disabled ?? false, 'aria-disabled': true })}
      onPressIn={event => {
        touch()
        props.onPressIn?.(event)
      }}
      onPress={onPress && press}
      accessibilityRole={props.accessibilityRole ?? (onPress ? 'button' : undefined)}
      onLayout={measure}
    />
  )
}
export type TouchableOpacity = ComponentRef<typeof PlainTouchableOpacity>
