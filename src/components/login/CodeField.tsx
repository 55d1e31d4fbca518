import { type ReactNode, type Ref, useEffect, useState } from 'react'
import { Animated, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native'
import { SECOND } from '../../core/time'
import { Text } from '../basic/Text'
import { TextInput } from '../basic/TextInput'

/** What a verification code consists of. */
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
  /** Whatever was typed, pasted or filled in by the phone. */
  onChangeText: (text: string) => void
  autoFocus?: boolean
  /** Without it the cursor stands still. */
  blinks?: boolean
  look: CodeFieldLook
  accessibilityLabel: string
  testID?: string
}

/** A cell for each digit. The field over them can't be seen: taps, pasting and the phone's own offers go there. */
export function CodeField({
  code,
  length = Number_Verify_Code,
  blinks = false,
  look,
  testID,
  ...field
}: CodeFieldProps) {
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
  // iOS sends no touches to what is fainter.
  field: { ...StyleSheet.absoluteFill, opacity: 0.02, color: 'transparent' },
})
