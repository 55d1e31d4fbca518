import { type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../look/LayoutScale'
import { alpha, Palette } from '../look/Palette'
import { Text } from './basic/Text'

interface LabelTagProps {
  text: string
  /** Opacity of the white background. */
  opacity?: number
  noBorder?: boolean
  numberOfLines?: number
  containerStyle?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
}

/** A short label on a translucent background. */
export function LabelTag({
  text,
  opacity = 0.1,
  noBorder = false,
  numberOfLines = 1,
  containerStyle,
  textStyle,
}: LabelTagProps) {
  return (
    <View
      style={[
        styles.tag,
        { backgroundColor: alpha(Palette.light, opacity) },
        !noBorder && styles.bordered,
        containerStyle,
      ]}
    >
      <Text numberOfLines={numberOfLines} style={[styles.text, textStyle]}>
        {text}
      </Text>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  tag: { alignSelf: 'flex-start', paddingHorizontal: W(18), borderRadius: W(24) },
  bordered: { borderWidth: 0.5, borderColor: alpha(Palette.light, 0.2) },
  text: {
    paddingVertical: W(4),
    fontSize: W(20),
    lineHeight: W(28),
    fontWeight: '400',
    color: Palette.textSoft,
  },
}))
