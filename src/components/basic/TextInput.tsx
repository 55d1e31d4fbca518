import type { ComponentProps, ComponentRef } from 'react'
import { TextInput as PlainTextInput } from 'react-native'
import { appEvents } from '../../core/AppEvents'
import { plainDigits } from '../../core/plainDigits'

/** iPhones show the phone's own digits on them, such as Arabic ones. */
const NUMBER_PADS = ['number-pad', 'decimal-pad', 'phone-pad']

/** An input that ignores the phone's font scaling, with a dark keyboard. Number pads give the digits 0 to 9. */
export function TextInput({ onChangeText, onFocus, ...props }: ComponentProps<typeof PlainTextInput>) {
  const isNumber = NUMBER_PADS.includes(props.keyboardType ?? '')
  return (
    <PlainTextInput
      allowFontScaling={false}
      keyboardAppearance="dark"
      {...props}
      onFocus={event => {
        appEvents.emit('WRITING_BEGINS')
        onFocus?.(event)
      }}
      onChangeText={isNumber ? text => onChangeText?.(plainDigits(text)) : onChangeText}
    />
  )
}
export type TextInput = ComponentRef<typeof PlainTextInput>

export const focusedInput = () => PlainTextInput.State.currentlyFocusedInput()
