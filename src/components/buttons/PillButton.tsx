import {
  ActivityIndicator,
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { isAndroid } from '../../native/platform'
import { LinearGradient } from '../../native/views/LinearGradient'
import { Text } from '../basic/Text'
import { TouchableOpacity } from '../basic/TouchableOpacity'
import { Timeout_of_Debounce } from './DebounceButton'
import { useLoadingWindow } from './useLoadingWindow'

interface PillButtonProps {
  title?: string
  /** Replaces the title for screen readers. */
  accessibilityLabel?: string
  outline?: boolean
  gradient?: boolean
  leftIcon?: ImageSourcePropType
  /** Milliseconds for which a spinner is shown after a press; 0 for none. */
  debounce?: number
  onPress?: () => void
  iconStyle?: StyleProp<ImageStyle>
  textStyle?: StyleProp<TextStyle>
  buttonStyle?: StyleProp<ViewStyle>
  containerStyle?: StyleProp<ViewStyle>
  testID?: string
}

/** A small rounded button: solid, outlined or with a gradient. */
export function PillButton({
  title,
  accessibilityLabel = title,
  outline = false,
  gradient = false,
  leftIcon,
  debounce = Timeout_of_Debounce,
  onPress,
  iconStyle,
  textStyle,
  buttonStyle,
  containerStyle,
  testID,
}: PillButtonProps) {
  const [isLoading, startLoading] = useLoadingWindow(debounce)
  const press = () => {
    startLoading()
    onPress?.()
  }
  const look = [styles.body, outline && styles.outlined, buttonStyle]
  const colour = outline ? Palette.ink : Palette.text
  // Keeps the title's place under the spinner, so that the button doesn't change its width.
  const covered = isLoading && styles.covered
  const content = (
    <>
      {leftIcon !== undefined && <Image source={leftIcon} style={[styles.icon, iconStyle, covered]} />}
      <Text numberOfLines={1} style={[styles.title, { color: colour }, textStyle, covered]}>
        {title}
      </Text>
      {isLoading && <ActivityIndicator color={colour} size="small" style={StyleSheet.absoluteFill} />}
    </>
  )
  return (
    <View style={containerStyle}>
      <TouchableOpacity
        meaning={title}
        accessibilityLabel={accessibilityLabel}
        aria-busy={isLoading}
        testID={testID}
        disabled={isLoading}
        onPress={press}
      >
        {gradient ? (
          <LinearGradient
            colors={GRADIENT}
            start={TOP_LEFT}
            end={BOTTOM_RIGHT}
            style={[look, styles.borderless]}
          >
            {content}
          </LinearGradient>
        ) : (
          <View style={look}>{content}</View>
        )}
      </TouchableOpacity>
    </View>
  )
}

const GRADIENT = ['#9F84FF', Palette.accent, Palette.accentLight]
const TOP_LEFT = { x: 0, y: 0 }
const BOTTOM_RIGHT = { x: 1, y: 1 }

const styles = responsiveStyles(() => ({
  body: {
    height: W(65),
    paddingHorizontal: W(24),
    borderRadius: W(65) / 2,
    borderWidth: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderColor: Palette.accent,
    backgroundColor: Palette.accent,
  },
  outlined: { borderColor: Palette.paperLine, backgroundColor: Palette.paper },
  borderless: { borderWidth: 0 },
  covered: { opacity: 0 },
  icon: { width: W(32), height: W(32), marginRight: W(8) },
  title: { fontSize: W(28), ...(isAndroid && { lineHeight: W(65), textAlign: 'center' }) },
}))
