import type { ComponentProps, ComponentRef } from 'react'
import { TextInput as PlainTextInput } from 'react-native'

/** An input that keeps its size, with a keyboard as dark as the app. */
export function TextInput(props: ComponentProps<typeof PlainTextInput>) {
  return <PlainTextInput allowFontScaling={false} keyboardAppearance="dark" {...props} />
}
export type TextInput = ComponentRef<typeof PlainTextInput>

/** The one that is written into, if any. */
export const focusedInput = () => PlainTextInput.State.currentlyFocusedInput()
