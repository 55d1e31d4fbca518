import type { StyleProp, ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import { DebounceButton } from './DebounceButton'

export interface ButtonProps {
  title: string
  type?: 'primary' | 'outline'
  disabled?: boolean
  onPress?: () => void
  style?: StyleProp<ViewStyle>
  testID?: string
}

/** The tall button at the bottom of sheets and web pages. */
export function Button({ title, type = 'primary', disabled = false, onPress, style, testID }: ButtonProps) {
  const isOutline = type === 'outline'
  return (
    <DebounceButton
      testID={testID}
      meaning={title}
      activeOpacity={0.8}
      disabled={disabled}
      style={[styles.body, isOutline && styles.outline, disabled && styles.disabled, style]}
      onPress={() => onPress?.()}
    >
      <Text style={[styles.title, isOutline && styles.outlineTitle]}>{title}</Text>
    </DebounceButton>
  )
}

const styles = responsiveStyles(() => ({
  body: {
    height: W(112),
    paddingHorizontal: W(32),
    borderRadius: W(56),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Palette.accent,
  },
  outline: { borderWidth: 1, borderColor: Palette.paperLine, backgroundColor: Palette.paper },
  disabled: { opacity: 0.5 },
  title: {
    fontSize: W(32),
    lineHeight: W(46),
    fontWeight: '500',
    textAlign: 'center',
    color: Palette.text,
  },
  outlineTitle: { color: Palette.inkFaint },
}))
