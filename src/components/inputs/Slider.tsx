import { type ReactNode, useRef, useState } from 'react'
import {
  type GestureResponderEvent,
  type GestureResponderHandlers,
  PanResponder,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native'
import { clamp } from '../../core/clamp'
import { fingerWay } from './fingerWay'

interface SliderProps {
  accessibilityLabel: string
  /** From 0 to `max`. */
  value: number
  max: number
  /** 0 allows any value; screen readers then change it by 5 %. */
  step?: number
  disabled?: boolean
  /** The value as screen readers say it. */
  valueText?: string
  /** Distance in points between the view's ends and the ends of the track: half the thumb's width. */
  inset?: number
  onBegin?(): void
  /** Fires while the finger moves. */
  onSlide(value: number): void
  /** Fires when the finger is lifted. */
  onDone(value: number): void
  style?: StyleProp<ViewStyle>
  testID?: string
  /** Draws the slider, once its width is known. */
  children(width: number): ReactNode
}

/**
 * The touch handling of a slider: drag, or tap anywhere on it. Views around it, such as a scrolling list, can't take
 * the touch over.
 */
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
      // VoiceOver changes the value of no other role.
      accessibilityRole="adjustable"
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
  /** Where the touch began, in points from the left end. */
  let start = 0
  const finger = fingerWay()
  const valueAt = (x: number) => {
    const { width, inset = 0, max, step } = read()
    const value = clamp((x - inset) / Math.max(1, width - 2 * inset), 0, 1) * max
    return step ? Math.round(value / step) * step : value
  }
  const whenOn = (run: (event: GestureResponderEvent) => void) => (event: GestureResponderEvent) =>
    read().disabled || run(event)
  const finish = whenOn(event => read().onDone(valueAt(start + finger.follow(event).dx)))
  return PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant: whenOn(event => {
      finger.begin(event)
      start = event.nativeEvent.locationX
      read().onBegin?.()
      read().onSlide(valueAt(start))
    }),
    onPanResponderMove: whenOn(event => read().onSlide(valueAt(start + finger.follow(event).dx))),
    onPanResponderRelease: finish,
    onPanResponderTerminate: finish,
  }).panHandlers
}

const styles = StyleSheet.create({ look: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } })
