import { useLayoutEffect, useState } from 'react'
import { Animated, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { LinearGradient } from '../../native/views/LinearGradient'
import { Text } from '../basic/Text'
import { DebounceButton } from './DebounceButton'
import { GRADIENT_BUTTON_COLORS, LEFT, RIGHT } from './GradientButton'

const TRACK_WIDTH = 600
const MARKER_MOVE = 200

interface SegmentedSwitchProps {
  /** Two or three different titles. */
  data?: readonly string[]
  selIndex?: number
  style?: StyleProp<ViewStyle>
  /** The marker moves at once; the owner is expected to update `selIndex`. */
  onPress?: (choice: { title: string; index: number }) => void
}

/** Two or three options, with a marker that slides to the selected one. */
export function SegmentedSwitch({ data = [], selIndex = -1, style, onPress }: SegmentedSwitchProps) {
  const given = StyleSheet.flatten(style)?.width
  const [width, setWidth] = useState(typeof given === 'number' ? given : W(TRACK_WIDTH))
  const [offset] = useState(() => new Animated.Value(0))
  const [isPressed, setPressed] = useState(false)
  const count = data.length
  const itemWidth = count ? Math.max(0, width - W(20)) / count : 0
  const isSelected = data[selIndex] !== undefined

  const place = () => {
    setPressed(false)
    if (!isSelected) return
    offset.stopAnimation()
    offset.setValue(selIndex * itemWidth)
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: the marker's position depends on the track's width
  useLayoutEffect(place, [width, count])
  // biome-ignore lint/correctness/useExhaustiveDependencies: after a press the marker is already moving
  useLayoutEffect(() => (isPressed ? setPressed(false) : place()), [selIndex])

  const choose = (title: string, index: number) => {
    if (index === selIndex) return
    setPressed(true)
    const toValue = index * itemWidth
    Animated.timing(offset, { toValue, duration: MARKER_MOVE, useNativeDriver: true }).start()
    onPress?.({ title, index })
  }

  return (
    <View
      role="tablist"
      style={[styles.track, style]}
      onLayout={event => setWidth(event.nativeEvent.layout.width)}
    >
      <Animated.View
        style={[
          styles.marker,
          { width: itemWidth, opacity: isSelected || isPressed ? 1 : 0, transform: [{ translateX: offset }] },
        ]}
      >
        <LinearGradient colors={GRADIENT_BUTTON_COLORS} start={LEFT} end={RIGHT} style={styles.fill} />
      </Animated.View>
      {(count === 2 || count === 3) &&
        data.map((title, index) => (
          <DebounceButton
            key={`switch_${title}`}
            accessibilityRole="tab"
            aria-selected={index === selIndex}
            style={styles.item}
            onPress={() => choose(title, index)}
          >
            <Text numberOfLines={2} style={[styles.title, index === selIndex && styles.selected]}>
              {title}
            </Text>
          </DebounceButton>
        ))}
    </View>
  )
}

const UNCHOSEN = '#8A8E97'

const styles = responsiveStyles(() => ({
  track: {
    width: W(TRACK_WIDTH),
    height: W(93),
    marginTop: W(16),
    padding: W(10),
    borderRadius: W(93) / 2,
    flexDirection: 'row',
    backgroundColor: Palette.well,
  },
  marker: { position: 'absolute', left: W(10), top: W(10), height: W(73) },
  fill: { flex: 1, borderRadius: W(73) / 2 },
  item: { flex: 1, paddingHorizontal: W(8), alignItems: 'center', justifyContent: 'center' },
  title: { fontSize: W(24), lineHeight: W(35), fontWeight: '500', textAlign: 'center', color: UNCHOSEN },
  selected: { color: Palette.text },
}))
