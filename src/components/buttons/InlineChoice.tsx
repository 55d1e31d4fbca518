import { useLayoutEffect, useRef, useState } from 'react'
import { Animated, Easing, type LayoutRectangle, View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { LinearGradient } from '../../native/views/LinearGradient'
import { Text } from '../basic/Text'
import { TouchableOpacity } from '../basic/TouchableOpacity'
import { GRADIENT_BUTTON_COLORS, LEFT, RIGHT } from './GradientButton'

const MOVE = 220

interface InlineChoiceProps<Value> {
  /** Names the group for screen readers. */
  label: string
  options: readonly { title: string; value: Value }[]
  /** Undefined while it isn't known: nothing is highlighted. */
  value: Value | undefined
  /** Also fires for the option that is already selected. */
  onChoose: (value: Value) => void
  testID?: string
}

/** Two or three short options at the end of a row, with a highlight that slides to the selected one. */
export function InlineChoice<Value extends string | number | boolean>({
  label,
  options,
  value,
  onChoose,
  testID,
}: InlineChoiceProps<Value>) {
  const [places, setPlaces] = useState<Record<string, LayoutRectangle>>({})
  // The native driver can't animate `width`.
  const [left] = useState(() => new Animated.Value(0))
  const [width] = useState(() => new Animated.Value(0))
  /**
   * End of the highlight's animation, by `performance.now()`. The selected word turns bold and its new width is
   * measured during the animation, which then restarts with the time that is left.
   */
  const arrival = useRef(0)
  const place = places[String(value)]

  useLayoutEffect(() => {
    if (!place) return
    const duration = Math.max(0, arrival.current - performance.now())
    const glide = (of: Animated.Value, toValue: number) =>
      Animated.timing(of, { toValue, duration, easing: Easing.out(Easing.cubic), useNativeDriver: false })
    const movement = Animated.parallel([glide(left, place.x), glide(width, place.width)])
    movement.start()
    return movement.stop
  }, [place, left, width])

  return (
    <View role="radiogroup" accessibilityLabel={label} testID={testID} style={styles.track}>
      {place && (
        <Animated.View style={[styles.light, { left, width }]}>
          <LinearGradient colors={GRADIENT_BUTTON_COLORS} start={LEFT} end={RIGHT} style={styles.fill} />
        </Animated.View>
      )}
      {options.map(option => {
        const isChosen = option.value === value
        return (
          <TouchableOpacity
            key={String(option.value)}
            accessibilityRole="radio"
            aria-checked={isChosen}
            accessibilityLabel={option.title}
            // None at the sides, where the other options are.
            hitSlop={{ top: W(16), bottom: W(16) }}
            style={styles.option}
            onLayout={({ nativeEvent: { layout } }) =>
              setPlaces(before => ({ ...before, [String(option.value)]: layout }))
            }
            onPress={() => {
              arrival.current = performance.now() + MOVE
              onChoose(option.value)
            }}
          >
            <Text style={[styles.title, isChosen && styles.chosen]}>{option.title}</Text>
          </TouchableOpacity>
        )
      })}
    </View>
  )
}

const styles = responsiveStyles(() => ({
  track: {
    flexShrink: 0,
    padding: W(5),
    borderRadius: W(33),
    flexDirection: 'row',
    backgroundColor: Palette.well,
  },
  light: { position: 'absolute', top: W(5), bottom: W(5), borderRadius: W(28), overflow: 'hidden' },
  fill: { flex: 1 },
  option: { height: W(56), paddingHorizontal: W(24), justifyContent: 'center' },
  title: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  chosen: { fontWeight: '600', color: Palette.text },
}))
