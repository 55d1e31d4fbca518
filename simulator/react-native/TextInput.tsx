import {
  type ComponentProps,
  type ComponentRef,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
} from 'react'
import type { TextInput as PhoneTextInput, TextInputChangeEvent } from 'react-native'
import original from 'react-native-web/dist/exports/TextInput'
import { focusedField } from '../phone/keyboard'

const Original = original as typeof PhoneTextInput
type Field = ComponentRef<typeof PhoneTextInput>

/** Where an input method is composing, in the field's text. */
let composing: { start: number; end: number } | undefined

/**
 * What react-native-web doesn't say: that editing ends when the field loses the focus, and which part of a text an
 * input method is still composing. Nor does it know what the return key is to do.
 */
function TextInput({
  ref,
  onBlur,
  onEndEditing,
  onChange,
  submitBehavior,
  ...props
}: ComponentProps<typeof PhoneTextInput>) {
  const field = useRef<Field>(null)
  useImperativeHandle(ref, () => field.current!)
  const tell = useEffectEvent((text: string) => onChange?.({ nativeEvent: { text } } as TextInputChangeEvent))

  useLayoutEffect(() => {
    const node = field.current as unknown as HTMLInputElement
    // Whoever opens a text goes on at its end; a browser would begin before it.
    if (node.tagName === 'TEXTAREA') {
      node.setSelectionRange(node.value.length, node.value.length)
      if (document.activeElement === node) node.scrollTop = node.scrollHeight
    }
    const begin = () => {
      const start = node.selectionStart ?? 0
      composing = { start, end: start }
    }
    const goOn = ({ data }: CompositionEvent) => {
      if (composing) composing.end = composing.start + data.length
    }
    const end = () => {
      composing = undefined
      // The text itself doesn't change any more.
      tell(node.value)
    }
    node.addEventListener('compositionstart', begin)
    node.addEventListener('compositionupdate', goOn)
    node.addEventListener('compositionend', end)
    return () => {
      node.removeEventListener('compositionstart', begin)
      node.removeEventListener('compositionupdate', goOn)
      node.removeEventListener('compositionend', end)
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
      onChange={event => {
        Object.assign(event.nativeEvent, { markedTextRange: composing })
        onChange?.(event)
      }}
      onBlur={event => {
        onBlur?.(event)
        onEndEditing?.(event as never)
      }}
    />
  )
}

export default Object.assign(TextInput, { State: { currentlyFocusedInput: focusedField } })
