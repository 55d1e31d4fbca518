import { ActivityIndicator, type StyleProp, View, type ViewStyle } from 'react-native'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import { TouchableOpacity } from '../basic/TouchableOpacity'
import { Timeout_of_Debounce } from './DebounceButton'
import { useLoadingWindow } from './useLoadingWindow'

interface PrimaryButtonProps {
  /** A source text; it is translated here. */
  text?: string
  /** Position and margins. */
  style?: StyleProp<ViewStyle>
  disabled?: boolean
  /** Milliseconds for which a spinner is shown after a press; 0 for none. */
  debounce?: number
  onPress?: (text: '') => void
  testID?: string
}

/** A large button, as wide as its parent. */
export function PrimaryButton({
  text,
  style,
  disabled = false,
  debounce = Timeout_of_Debounce,
  onPress,
  testID,
}: PrimaryButtonProps) {
  const [isLoading, startLoading] = useLoadingWindow(debounce)
  const title = FitStr(text)
  const press = () => {
    onPress?.('')
    startLoading()
  }
  return (
    <View style={style}>
      <TouchableOpacity
        meaning={title}
        accessibilityLabel={title}
        aria-busy={isLoading}
        testID={testID}
        disabled={disabled || isLoading}
        style={[styles.body, disabled && styles.disabled]}
        onPress={press}
      >
        {isLoading ? (
          <ActivityIndicator color={Palette.text} />
        ) : (
          <Text numberOfLines={2} style={styles.title}>
            {title}
          </Text>
        )}
      </TouchableOpacity>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  body: {
    height: W(104),
    paddingHorizontal: W(40),
    borderRadius: W(52),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Palette.accentGround,
  },
  disabled: { opacity: 0.5 },
  title: {
    fontSize: W(32),
    lineHeight: W(46),
    fontWeight: '500',
    textAlign: 'center',
    color: Palette.text,
  },
}))
