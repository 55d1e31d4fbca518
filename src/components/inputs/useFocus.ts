import { useState } from 'react'
import type { TextInputProps } from 'react-native'

/** Tracks whether a field has the focus, and passes the events on to the given handlers. */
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
