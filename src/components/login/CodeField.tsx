import { type ReactNode, type Ref, useEffect, useState } from 'react'
import { Animated, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native'
import { SECOND } from '../../core/time'
import { Text } from '../basic/Text'
import { TextInput } from '../basic/TextInput'
import { extraNumber } from './extraNumber'

/** Number of digits of a verification code. */
export const Number_Verify_Code = 6

interface CodeFieldLook {
  row?: StyleProp<ViewStyle>
  cell: StyleProp<ViewStyle>
  activeCell: StyleProp<ViewStyle>
  digit: StyleProp<TextStyle>
  cursor: StyleProp<ViewStyle>
}

interface CodeFieldProps {
  ref?: Ref<TextInput>
  code: string
  length?: number
  /** Receives typed, pasted and autofilled text as it is, digits or not. */
  onChangeText: (text: string) => void
  autoFocus?: boolean
  /** Makes the cursor blink. */
  blinks?: boolean
  look: CodeFieldLook
  accessibilityLabel: string
  testID?: string
}

/** One cell per digit. An invisible input on top of them handles taps, pasting and autofill. */
export function CodeField({
  code,
  length = Number_Verify_Code,
  blinks = false,
  look,
  testID,
  onChangeText,
  ...field
}: CodeFieldProps) {
  // A whole code that the keyboard inserts behind typed digits replaces them.
  const change = (text: string) => {
    const inserted = text.startsWith(code) ? text.slice(code.length) : text
    onChangeText(extraNumber(inserted).length < length ? text : inserted)
  }
  const active = Math.min(code.length, length - 1)
  const Cursor = blinks ? BlinkingView : View
  return (
    <View style={[styles.row, look.row]}>
      {Array.from({ length }, (_, index) => (
        <View key={index} style={[styles.cell, look.cell, index === active && look.activeCell]}>
          {code[index] ? (
            <Text style={look.digit}>{code[index]}</Text>
          ) : (
            index === active && <Cursor testID={testID && `${testID}-cursor`} style={look.cursor} />
          )}
        </View>
      ))}
      <TextInput
        {...field}
        testID={testID}
        value={code}
        onChangeText={change}
        caretHidden
        autoCorrect={false}
        autoComplete="one-time-code"
        textContentType="oneTimeCode"
        keyboardType="number-pad"
        style={styles.field}
      />
    </View>
  )
}

function BlinkingView({
  style,
  ...view
}: {
  style: StyleProp<ViewStyle>
  testID?: string
  children?: ReactNode
}) {
  const [opacity] = useState(() => new Animated.Value(0))
  useEffect(() => {
    const blinking = Animated.loop(
      Animated.timing(opacity, { toValue: 1, duration: SECOND, useNativeDriver: true, isInteraction: false }),
    )
    blinking.start()
    return () => blinking.stop()
  }, [opacity])
  return <Animated.View {...view} style={[style, { opacity }]} />
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  cell: { alignItems: 'center', justifyContent: 'center' },
  // iOS doesn't deliver touches to fainter views.
  field: { ...StyleSheet.absoluteFill, opacity: 0.02, color: 'transparent' },
})
