import { type ComponentRef, useLayoutEffect, useRef } from 'react'
import { type NativeScrollEvent, Pressable, ScrollView, View } from 'react-native'
import { clamp } from '../../core/clamp'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { LinearGradient } from '../../native/views/LinearGradient'
import { Text } from '../basic/Text'

interface WheelProps {
  choices: readonly string[]
  value: string
  /** Fires when the wheel stops at another value. */
  onChange: (value: string) => void
  /** Fires for each value that passes while the wheel turns. */
  onPass?: (value: string) => void
}

/** Visible rows. Must be odd: the selected row is in the middle. */
const ROWS = 5
const rowHeight = () => W(88)

/** A column of a wheel picker. */
export function Wheel({ choices, value, onChange, onPass }: WheelProps) {
  const list = useRef<ComponentRef<typeof ScrollView>>(null)
  const row = rowHeight()
  const index = Math.max(0, choices.indexOf(value))
  /** Position of the selected row, in points: it changes with the window, too. */
  const place = index * row
  const shown = useRef(-1)

  // biome-ignore lint/correctness/useExhaustiveDependencies: new choices change the position of the selected one
  useLayoutEffect(() => {
    if (shown.current !== place) list.current?.scrollTo({ y: place, animated: shown.current >= 0 })
    shown.current = place
  }, [place, choices])

  const at = ({ contentOffset }: NativeScrollEvent) =>
    clamp(Math.round(contentOffset.y / row), 0, choices.length - 1)
  const choose = (next: number) => {
    shown.current = next * row
    if (next !== index) onChange(choices[next]!)
  }
  const isOff = ({ contentOffset }: NativeScrollEvent, next: number) =>
    Math.abs(contentOffset.y - next * row) > 1

  return (
    <View style={styles.wheel}>
      <View style={styles.band} />
      <ScrollView
        ref={list}
        role="radiogroup"
        accessibilityLabel={value}
        tabIndex={0}
        style={styles.list}
        contentContainerStyle={styles.content}
        showsVerticalScrollIndicator={false}
        snapToInterval={row}
        decelerationRate="fast"
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => onPass?.(choices[at(nativeEvent)]!)}
        onScrollEndDrag={({ nativeEvent }) => {
          // Between two rows the wheel goes on to one of them, and `onMomentumScrollEnd` follows.
          const next = at(nativeEvent)
          if (!isOff(nativeEvent, next)) choose(next)
        }}
        onMomentumScrollEnd={({ nativeEvent }) => {
          const next = at(nativeEvent)
          // The arrow keys scroll by distances of their own: moves on to the nearest row.
          if (isOff(nativeEvent, next)) list.current?.scrollTo({ y: next * row })
          choose(next)
        }}
      >
        {choices.map((choice, position) => (
          // Takes several quick taps on one spot, which the app's own touchable ignores: each turns the wheel by a row.
          <Pressable
            key={choice}
            accessibilityRole="radio"
            aria-checked={position === index}
            focusable={false}
            style={styles.row}
            onPress={() => onChange(choice)}
          >
            <Text
              numberOfLines={2}
              adjustsFontSizeToFit
              style={[styles.text, position === index && styles.chosen]}
            >
              {choice}
            </Text>
          </Pressable>
        ))}
      </ScrollView>
      <LinearGradient colors={[Palette.paper, CLEAR]} style={[styles.haze, styles.upper]} />
      <LinearGradient colors={[CLEAR, Palette.paper]} style={[styles.haze, styles.lower]} />
    </View>
  )
}

const CLEAR = alpha(Palette.light, 0)

const styles = responsiveStyles(() => {
  const row = rowHeight()
  const middle = (ROWS - 1) / 2
  return {
    wheel: { flex: 1, height: ROWS * row },
    list: { flex: 1 },
    content: { paddingVertical: middle * row },
    band: {
      position: 'absolute',
      top: middle * row,
      left: W(8),
      right: W(8),
      height: row,
      borderRadius: W(24),
      backgroundColor: Palette.accentPale,
    },
    row: { height: row, paddingHorizontal: W(16), alignItems: 'center', justifyContent: 'center' },
    text: { fontSize: W(32), textAlign: 'center', color: Palette.inkQuiet },
    chosen: { fontWeight: '600', color: Palette.ink },
    haze: { position: 'absolute', left: 0, right: 0, height: middle * row * 0.8, pointerEvents: 'none' },
    upper: { top: 0 },
    lower: { bottom: 0 },
  }
})
