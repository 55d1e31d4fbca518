import { type ComponentProps, type ComponentRef, useImperativeHandle, useLayoutEffect, useRef } from 'react'
import type { TextInput as PhoneTextInput } from 'react-native'
import original from 'react-native-web/dist/exports/TextInput'
import { focusedField } from '../phone/keyboard'

const Original = original as typeof PhoneTextInput
type Field = ComponentRef<typeof PhoneTextInput>

/** Adds `onEndEditing` and `submitBehavior`, which react-native-web lacks. */
function TextInput({
  ref,
  onBlur,
  onEndEditing,
  submitBehavior,
  ...props
}: ComponentProps<typeof PhoneTextInput>) {
  const field = useRef<Field>(null)
  useImperativeHandle(ref, () => field.current!)

  useLayoutEffect(() => {
    const node = field.current as unknown as HTMLInputElement
    // Phones place the cursor at the end of the text, browsers at the beginning.
    if (node.tagName === 'TEXTAREA') {
      node.setSelectionRange(node.value.length, node.value.length)
      if (document.activeElement === node) node.scrollTop = node.scrollHeight
    }
  }, [])

  return (
    <Original
      {...(submitBehavior === 'blurAndSubmit' && { blurOnSubmit: true, onSubmitEditing: () => {} })}
      {...(submitBehavior === 'submit' && { blurOnSubmit: false })}
      {...props}
      ref={field}
      // A tap on the field must not press the view around it.
      {...({ onClick: (event: Event) => event.stopPropagation() } as object)}
      onBlur={event => {
        onBlur?.(event)
        onEndEditing?.(event as never)
      }}
    />
  )
}

export default Object.assign(TextInput, { State: { currentlyFocusedInput: focusedField } })
