import type { ComponentProps, ComponentRef } from 'react'
import { TextInput as PlainTextInput } from 'react-native'

/** An input that ignores the phone's font scaling, with a dark keyboard. */
export function TextInput(props: ComponentProps<typeof PlainTextInput>) {
  return <PlainTextInput allowFontScaling={false} keyboardAppearance="dark" {...props} />
}
export type TextInput = ComponentRef<typeof PlainTextInput>

export const focusedInput = () => PlainTextInput.State.currentlyFocusedInput()
