import { useState } from 'react'

/**
 * For fields whose text is stored in another form, such as in capitals. Shows the text as typed until the field loses
 * the focus: a keyboard that is still composing letters would enter them again if they were replaced.
 */
export function useTypedText(stored: string, store: (text: string) => void) {
  const [typed, setTyped] = useState<string>()
  return {
    value: typed ?? stored,
    onChangeText(text: string) {
      setTyped(text)
      store(text)
    },
    onBlur: () => setTyped(undefined),
  }
}
