import type { ComponentProps, Ref } from 'react'
import type { TextInput as PhoneTextInput } from 'react-native'
import original from 'react-native-web/dist/exports/TextInput'

const Original = original as typeof PhoneTextInput
type Props = ComponentProps<typeof PhoneTextInput> & { ref?: Ref<PhoneTextInput> }

/** Editing ends when the field loses the focus; react-native-web doesn't say so. */
function TextInput({ onBlur, onEndEditing, ...props }: Props) {
  return (
    <Original
      {...props}
      onBlur={event => {
        onBlur?.(event)
        onEndEditing?.(event as never)
      }}
    />
  )
}

export default Object.assign(TextInput, { State: (original as { State: unknown }).State })
