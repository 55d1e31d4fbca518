import { Image, type StyleProp, StyleSheet, type TextStyle, type ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { Text } from '../basic/Text'
import { TouchableOpacity } from '../basic/TouchableOpacity'

interface ArrowLinkProps {
  text?: string
  onPress?: () => void
  showIcon?: boolean
  underline?: boolean
  /** Its colour also tints the arrow. */
  textStyle?: StyleProp<TextStyle>
  containerStyle?: StyleProp<ViewStyle>
  testID?: string
}

/** A text with an arrow that opens something. */
export function ArrowLink({
  text,
  onPress,
  showIcon = true,
  underline = false,
  textStyle,
  containerStyle,
  testID,
}: ArrowLinkProps) {
  const tintColor = StyleSheet.flatten(textStyle)?.color ?? Palette.accent
  return (
    <TouchableOpacity
      accessibilityRole="link"
      testID={testID}
      style={[styles.row, containerStyle]}
      onPress={onPress}
    >
      <Text style={[styles.text, underline && styles.underlined, textStyle]}>{text}</Text>
      {showIcon && <Image source={Res.icon.next} style={[styles.arrow, { tintColor }]} />}
    </TouchableOpacity>
  )
}

const styles = responsiveStyles(() => ({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  text: {
    marginRight: W(8),
    fontSize: W(32),
    lineHeight: W(46),
    textAlign: 'center',
    color: Palette.accent,
  },
  underlined: { textDecorationLine: 'underline' },
  arrow: { width: W(24), height: W(24) },
}))
