import { type ReactNode, useEffect, useState } from 'react'
import {
  Animated,
  Easing,
  Image,
  type ImageSourcePropType,
  ScrollView,
  type StyleProp,
  View,
  type ViewStyle,
} from 'react-native'
import arrow from '../assets/chat/arrow_right_white24.png'
import closeIcon from '../assets/common/icon_close_circle.png'
import gift from '../assets/common/icon_gift.png'
import { SECOND } from '../core/time'
import { t } from '../i18n/KeyedI18n'
import { PIXEL, responsiveStyles, W } from '../look/LayoutScale'
import { overScene } from '../look/overScene'
import { alpha, Palette } from '../look/Palette'
import { useReducedMotion } from '../look/useReducedMotion'
import { Text } from './basic/Text'
import { DebounceButton } from './buttons/DebounceButton'

interface FanGroupGuideProps {
  /** The banner is hidden while this is empty. */
  text: string
  onPress?: () => void
  /** Shows a close button in place of the arrow. */
  onClose?: () => void
  /** Scrolls a text that is too long; wraps it instead if the phone reduces motion. */
  marquee?: boolean
  icon?: ImageSourcePropType
  /** Wraps a text that is too long. */
  wrapText?: boolean
  style?: StyleProp<ViewStyle>
}

/** A banner that invites to the fan group or the community. */
export function FanGroupGuide({
  text,
  onPress,
  onClose,
  marquee = false,
  icon,
  wrapText = false,
  style,
}: FanGroupGuideProps) {
  const isStill = useReducedMotion()
  if (!text) return null
  const wraps = wrapText || (marquee && isStill)
  const words = (
    <Text numberOfLines={wraps ? undefined : 1} style={styles.text}>
      {text}
    </Text>
  )
  return (
    <View testID="fan-group-guide" style={[styles.pill, wraps && styles.wrapping, style]}>
      <DebounceButton accessibilityLabel={text} activeOpacity={0.85} style={styles.body} onPress={onPress}>
        <View style={styles.iconBox}>
          <Image source={icon ?? gift} resizeMode="contain" style={icon ? styles.icon : styles.gift} />
        </View>
        {marquee && !wraps ? (
          <Marquee key={text}>{words}</Marquee>
        ) : (
          <View style={styles.words}>{words}</View>
        )}
        {!onClose && <Image source={arrow} style={[styles.endIcon, styles.arrow]} />}
      </DebounceButton>
      {onClose && (
        <DebounceButton
          accessibilityLabel={t('fanGroupGuide.btn.dismiss_group_invitation')}
          style={styles.end}
          onPress={onClose}
        >
          <Image source={closeIcon} style={styles.endIcon} />
        </DebounceButton>
      )}
    </View>
  )
}

const REST = 1.2 * SECOND
const SHORTEST = 1.6 * SECOND
/** Design units per second. */
const PACE = 40

/** Scrolls a line that is too long to its end, then starts over. */
function Marquee({ children }: { children: ReactNode }) {
  const [room, setRoom] = useState(0)
  const [length, setLength] = useState(0)
  const [offset] = useState(() => new Animated.Value(0))
  const overflow = room && length - room

  useEffect(() => {
    if (overflow <= 0) return
    const common = { useNativeDriver: true, isInteraction: false }
    const moving = Animated.loop(
      Animated.sequence([
        Animated.timing(offset, {
          ...common,
          toValue: -overflow,
          delay: REST,
          duration: Math.max(SHORTEST, (overflow / W(PACE)) * SECOND),
          easing: Easing.linear,
        }),
        Animated.timing(offset, { ...common, toValue: 0, delay: REST, duration: 0 }),
      ]),
    )
    moving.start()
    return () => {
      moving.stop()
      offset.setValue(0)
    }
  }, [overflow, offset])

  return (
    <View
      pointerEvents="none"
      style={styles.words}
      onLayout={({ nativeEvent: { layout } }) => setRoom(layout.width)}
    >
      <ScrollView horizontal scrollEnabled={false} showsHorizontalScrollIndicator={false} style={styles.line}>
        <Animated.View
          style={{ transform: [{ translateX: offset }] }}
          onLayout={({ nativeEvent: { layout } }) => setLength(layout.width)}
        >
          {children}
        </Animated.View>
      </ScrollView>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  pill: {
    height: W(56),
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: W(28),
    borderWidth: PIXEL,
    borderColor: alpha(Palette.light, 0.2),
    backgroundColor: alpha(Palette.light, 0.1),
  },
  wrapping: {
    height: 'auto',
    minHeight: W(56),
    paddingVertical: W(8),
    backgroundColor: alpha(Palette.night, 0.6),
  },
  body: {
    flex: 1,
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: W(16),
  },
  iconBox: {
    width: W(36),
    height: W(36),
    marginRight: W(12),
    alignItems: 'center',
    justifyContent: 'center',
  },
  icon: { width: W(36), height: W(36) },
  gift: { width: W(30.19), height: W(28.62) },
  words: { flex: 1, overflow: 'hidden' },
  // A `ScrollView` grows to fill its parent by default.
  line: { flexGrow: 0 },
  text: { fontSize: W(22), lineHeight: W(32), color: alpha(Palette.text, 0.9), ...overScene() },
  end: { width: W(64), alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center' },
  endIcon: { width: W(24), height: W(24) },
  arrow: { marginHorizontal: W(20) },
}))
