import { type ReactNode, useState } from 'react'
import { Image, type ImageStyle, type StyleProp, type TextStyle, type ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { Typography } from '../../look/Typography'
import { Text } from '../basic/Text'
import { TouchableOpacity } from '../basic/TouchableOpacity'

interface AgreementCheckBoxProps {
  text?: string
  /** A link after the text; pressing it doesn't toggle the box. */
  highlightText?: string
  onHighlightPress?: () => void
  /** Further links, shown last. */
  children?: ReactNode
  /** The box takes this value when it is mounted and whenever the value changes. */
  defaultChecked?: boolean
  onPress?: (isChecked: boolean) => void
  style?: StyleProp<ViewStyle>
  iconStyle?: StyleProp<ImageStyle>
  textStyle?: StyleProp<TextStyle>
}

export function AgreementCheckBox({
  text,
  highlightText,
  onHighlightPress,
  children,
  defaultChecked = false,
  onPress,
  style,
  iconStyle,
  textStyle,
}: AgreementCheckBoxProps) {
  const [{ isChecked, given }, set] = useState({ isChecked: defaultChecked, given: defaultChecked })
  if (given !== defaultChecked) set({ isChecked: defaultChecked, given: defaultChecked })
  const toggle = () => {
    set({ isChecked: !isChecked, given })
    onPress?.(!isChecked)
  }
  return (
    // The row can be touched anywhere. Screen readers find the box alone: they can't reach links inside a checkbox.
    <TouchableOpacity
      accessible={false}
      focusable={false}
      accessibilityRole="none"
      style={[styles.row, style]}
      onPress={toggle}
    >
      <TouchableOpacity
        accessibilityRole="checkbox"
        aria-checked={isChecked}
        accessibilityLabel={text}
        onPress={toggle}
      >
        <Image source={isChecked ? Res.icon.checked : Res.icon.unchecked} style={[styles.box, iconStyle]} />
      </TouchableOpacity>
      <Text style={[Typography.subLabel, styles.label, textStyle]}>
        {text}
        {!!highlightText && (
          <Text suppressHighlighting style={styles.highlight} onPress={onHighlightPress}>
            {highlightText}
          </Text>
        )}
        {children}
      </Text>
    </TouchableOpacity>
  )
}

const styles = responsiveStyles(() => ({
  row: { flexDirection: 'row' },
  box: { width: W(24), height: W(24), marginTop: W(4), marginRight: W(12) },
  label: { flexShrink: 1 },
  highlight: { color: Palette.accent },
}))
