import type { ReactNode } from 'react'
import { type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../look/LayoutScale'
import { Palette } from '../look/Palette'
import { GradientFilledText } from '../native/views/GradientFilledText'
import type { GradientPoint } from '../native/views/LinearGradient'
import { Text } from './basic/Text'
import { TouchableOpacity } from './basic/TouchableOpacity'

const COLORS = [Palette.text, '#9079FA']
const TOP = { x: 0.5, y: 0 }
/** The gradient ends above the lower edge, so that the letters reach its last colour. */
const LOWER_PART = { x: 0.5, y: 0.8 }

interface GradientTextProps {
  text?: string
  textStyle?: StyleProp<TextStyle>
  numberOfLines?: number
  active?: boolean
  /** Plain white while not `active`; false: always the gradient. */
  ignoreWhenInActive?: boolean
  colors?: readonly string[]
  start?: GradientPoint
  end?: GradientPoint
  onPress?: () => void
  activeOpacity?: number
  style?: StyleProp<ViewStyle>
  children?: ReactNode
  testID?: string
}

/** A text filled with a gradient while it is active. */
export function GradientText({
  text,
  textStyle,
  numberOfLines,
  active = false,
  ignoreWhenInActive = true,
  colors = COLORS,
  start = TOP,
  end = LOWER_PART,
  onPress,
  activeOpacity = 1,
  style,
  children,
  testID,
}: GradientTextProps) {
  const isPlain = !active && ignoreWhenInActive
  const letters = (
    <Text numberOfLines={numberOfLines} style={[styles.text, textStyle, isPlain && styles.plain]}>
      {text}
    </Text>
  )
  const content = (
    <View style={style}>
      {isPlain ? letters : <GradientFilledText fill={{ colors, start, end }}>{letters}</GradientFilledText>}
      {children}
    </View>
  )
  if (!onPress) return content
  return (
    <TouchableOpacity testID={testID} activeOpacity={activeOpacity} onPress={onPress}>
      {content}
    </TouchableOpacity>
  )
}

const styles = responsiveStyles(() => ({
  text: { fontSize: W(28), lineHeight: W(40), fontWeight: 'bold' },
  plain: { color: Palette.text },
}))
