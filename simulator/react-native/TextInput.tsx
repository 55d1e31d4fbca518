import { type ComponentProps, type ComponentRef, useImperativeHandle, useLayoutEffect, useRef } from 'react'
import type { TextInput as PhoneTextInput } from 'react-native'
import original from 'react-native-web/dist/exports/TextInput'
import { focusedField } from '../phone/keyboard'

const Original = original as typeof PhoneTextInput
type Field = ComponentRef<typeof PhoneTextInput>

/**
 * What react-native-web doesn't say: that editing ends when the field loses the focus. Nor does it know what the return
 * key is to do.
 */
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
    // Whoever opens a text goes on at its end; a browser would begin before it.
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
      // The view around it hears of no tap that was meant for the field.
      {...({ onClick: (event: Event) => event.stopPropagation() } as object)}
      onBlur={event => {
        onBlur?.(event)
        onEndEditing?.(event as never)
      }}
    />
  )
}

export default Object.assign(TextInput, { State: { currentlyFocusedInput: focusedField } })
