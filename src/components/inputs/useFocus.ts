import { useState } from 'react'
import type { TextInputProps } from 'react-native'

/** Whether somebody writes in a field; its owner hears of it too. */
export function useFocus({ onFocus, onBlur }: Pick<TextInputProps, 'onFocus' | 'onBlur'> = {}) {
  const [isFocused, setFocused] = useState(false)
  const handlers: Pick<TextInputProps, 'onFocus' | 'onBlur'> = {
    onFocus: event => {
      setFocused(true)
      onFocus?.(event)
    },
    onBlur: event => {
      setFocused(false)
      onBlur?.(event)
    },
  }
  return { isFocused, handlers }
}
