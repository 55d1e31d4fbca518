import { useEffectEvent, useImperativeHandle, useLayoutEffect, useRef } from 'react'
import type { TextInputKeyPressEvent } from 'react-native'
import type { ChatTextInputProps } from '../../../src/native/views/NativeChatTextInput'
import TextInput from '../../react-native/TextInput'

/**
 * Returns the height of the text. `scrollHeight` is never less than the field's own height, so the field is collapsed
 * for the measurement.
 */
function contentHeight(node: HTMLTextAreaElement): number {
  const { scrollTop } = node
  const { flex, height } = node.style
  Object.assign(node.style, { flex: 'none', height: 0 })
  const content = node.scrollHeight
  Object.assign(node.style, { flex, height })
  node.scrollTop = scrollTop
  return content
}

/** Ignores the Enter key with which an input method completes a word. */
const isEnter = ({ nativeEvent }: TextInputKeyPressEvent) => {
  const { key, shiftKey, isComposing, keyCode } = nativeEvent as unknown as KeyboardEvent
  return key === 'Enter' && !shiftKey && !isComposing && keyCode !== 229
}

export function NativeChatTextInput({
  ref,
  value,
  returnSends,
  sendLabel,
  newLineLabel,
  scrollEnabled,
  onContentHeight,
  onSubmit,
  style,
  ...props
}: ChatTextInputProps) {
  const view = useRef<HTMLTextAreaElement>(null)

  useImperativeHandle(
    ref,
    () => ({
      focus: () => view.current?.focus({ preventScroll: true }),
      blur: () => view.current?.blur(),
      getCaret: () => view.current?.selectionStart ?? 0,
      setText(text, caret) {
        const field = view.current
        if (!field) return
        field.value = text
        field.setSelectionRange(caret, caret)
      },
    }),
    [],
  )
  const measure = useEffectEvent(() => onContentHeight(contentHeight(view.current!)))
  // biome-ignore lint/correctness/useExhaustiveDependencies: the height depends on the text
  useLayoutEffect(() => measure(), [value])
  // Measures again when the width changes, as after a rotation: the lines break elsewhere.
  useLayoutEffect(() => {
    let width = 0
    const watch = new ResizeObserver(([entry]) => {
      if (entry!.contentRect.width === width) return
      width = entry!.contentRect.width
      measure()
    })
    watch.observe(view.current!)
    return () => watch.disconnect()
  }, [])

  const dataSet = { returnLabel: returnSends ? sendLabel : undefined }
  return (
    <TextInput
      {...props}
      {...{ dataSet }}
      ref={view as never}
      multiline
      returnKeyType={returnSends ? 'send' : 'default'}
      value={value}
      style={[style, { overflow: scrollEnabled ? 'scroll' : 'hidden' }]}
      onKeyPress={event => {
        if (!returnSends || !isEnter(event)) return
        event.preventDefault()
        onSubmit()
      }}
    />
  )
}
