import type { ComponentProps, ReactNode } from 'react'
import { type StyleProp, View, type ViewProps, type ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { TextInput } from '../basic/TextInput'
import { useFocus } from './useFocus'

type FramedInputProps = Omit<ComponentProps<typeof TextInput>, 'style' | 'onLayout'> & {
  frame?: ComponentProps<typeof View>['ref']
  style?: StyleProp<ViewStyle>
  onLayout?: ViewProps['onLayout']
  /** Shown at the right end. */
  children?: ReactNode
}

/** A form's input, framed in the accent colour while it has the focus. */
export function FramedInput({
  frame,
  style,
  onLayout,
  children,
  onFocus,
  onBlur,
  ...input
}: FramedInputProps) {
  const { isFocused, handlers } = useFocus({ onFocus, onBlur })
  return (
    <View ref={frame} style={[styles.frame, isFocused && styles.focused, style]} onLayout={onLayout}>
      <TextInput
        accessibilityLabel={input.placeholder}
        placeholderTextColor={Palette.inkHint}
        {...input}
        style={styles.input}
        {...handlers}
      />
      {children}
    </View>
  )
}

const FRAME = '#EDEEF0'

const styles = responsiveStyles(() => ({
  frame: {
    height: W(104),
    paddingHorizontal: W(32),
    borderWidth: 1,
    borderRadius: W(24),
    borderColor: FRAME,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: Palette.paper,
  },
  focused: { borderColor: Palette.accent },
  input: {
    flex: 1,
    height: '100%',
    padding: 0,
    fontSize: W(32),
    color: Palette.ink,
  },
}))
