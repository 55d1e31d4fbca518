import { type ReactNode, useRef, useState } from 'react'
import {
  type GestureResponderHandlers,
  PanResponder,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native'
import { clamp } from '../../core/clamp'

interface SliderProps {
  accessibilityLabel: string
  /** From 0 to `max`. */
  value: number
  max: number
  /** 0 lets it rest anywhere; a screen reader then moves it by a twentieth. */
  step?: number
  disabled?: boolean
  /** How a screen reader says the value. */
  valueText?: string
  /** Half of the thumb: so far from the ends it comes to rest. */
  inset?: number
  onBegin?(): void
  /** The finger is at another value. */
  onSlide(value: number): void
  /** The finger has left it there. */
  onDone(value: number): void
  style?: StyleProp<ViewStyle>
  testID?: string
  /** How it looks, once its width is known. */
  children(width: number): ReactNode
}

/** Something that a finger slides along: a tap anywhere counts too. No view around it gets its touches. */
export function Slider(props: SliderProps) {
  const { accessibilityLabel, value, max, step = 0, disabled = false, valueText, style, testID } = props
  const [width, setWidth] = useState(0)
  const now = useRef({ ...props, width })
  now.current = { ...props, width }
  const [touches] = useState(() => followFinger(() => now.current))

  const move = (way: number) => {
    const next = clamp(value + way * (step || max / 20), 0, max)
    if (!disabled && next !== value) props.onDone(next)
  }
  return (
    <View
      testID={testID}
      role="slider"
      accessible
      tabIndex={disabled ? -1 : 0}
      accessibilityLabel={accessibilityLabel}
      aria-disabled={disabled}
      aria-valuemin={0}
      aria-valuemax={max}
      aria-valuenow={value}
      aria-valuetext={valueText}
      accessibilityActions={ACTIONS}
      onAccessibilityAction={({ nativeEvent }) => move(nativeEvent.actionName === 'increment' ? 1 : -1)}
      style={style}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      {...touches}
    >
      <View style={styles.look}>{width > 0 && props.children(width)}</View>
    </View>
  )
}

const ACTIONS = [{ name: 'increment' }, { name: 'decrement' }]

type Now = SliderProps & { width: number }

function followFinger(read: () => Now): GestureResponderHandlers {
  /** Where the finger came down. */
  let start = 0
  const valueAt = (x: number) => {
    const { width, inset = 0, max, step } = read()
    const value = clamp((x - inset) / Math.max(1, width - 2 * inset), 0, 1) * max
    return step ? Math.round(value / step) * step : value
  }
  const whenOn =
    <Touch extends unknown[]>(run: (...touch: Touch) => void) =>
    (...touch: Touch) =>
      read().disabled || run(...touch)
  return PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant: whenOn(({ nativeEvent }) => {
      start = nativeEvent.locationX
      read().onBegin?.()
      read().onSlide(valueAt(start))
    }),
    onPanResponderMove: whenOn((_event, { dx }) => read().onSlide(valueAt(start + dx))),
    onPanResponderRelease: whenOn((_event, { dx }) => read().onDone(valueAt(start + dx))),
    onPanResponderTerminate: whenOn((_event, { dx }) => read().onDone(valueAt(start + dx))),
  }).panHandlers
}

const styles = StyleSheet.create({ look: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } })
