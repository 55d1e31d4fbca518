import { useState } from 'react'
import type { TextInputChangeEvent } from 'react-native'

/** The part of a text that an input method is still composing, as pinyin is before it becomes characters. */
interface MarkedTextRange {
  start: number
  end: number
}

/** How long a text is for the person who types it: without what is still being composed. */
export function useTypedLength(text: string) {
  const [composing, setComposing] = useState(0)
  return {
    length: Math.max(0, text.length - composing),
    /** Belongs to the input's `onChange`. */
    onChange({ nativeEvent }: TextInputChangeEvent) {
      const { markedTextRange } = nativeEvent as { markedTextRange?: MarkedTextRange | null }
      setComposing(markedTextRange ? markedTextRange.end - markedTextRange.start : 0)
    },
    /** The text was replaced by somebody else. */
    forget: () => setComposing(0),
  }
}
