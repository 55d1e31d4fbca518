import { useEffect, useState } from 'react'
import type { TextInputChangeEvent } from 'react-native'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'

/** The part of a text that an input method is still composing, as pinyin is before it becomes characters. */
interface MarkedTextRange {
  start: number
  end: number
}

/** React Native itself never tells what is being composed, only a host may. Without a word, it's over after such a pause. */
const COMPOSED = SECOND

/** How long a text is for the person who types it: without what is still being composed. */
export function useTypedLength(text: string) {
  const [composing, setComposing] = useState(0)
  const [guesses, setGuesses] = useState(0)
  useEffect(() => {
    if (!guesses) return
    const scope = new Scope()
    scope.after(COMPOSED, () => setGuesses(0))
    return scope.end
  }, [guesses])
  return {
    length: Math.max(0, text.length - composing),
    /** Letters may still become fewer characters: nobody is told yet that these are too many. */
    isOpen: guesses > 0,
    /** Belongs to the input's `onChange`. */
    onChange({ nativeEvent }: TextInputChangeEvent) {
      const { markedTextRange } = nativeEvent as { markedTextRange?: MarkedTextRange | null }
      setComposing(markedTextRange ? markedTextRange.end - markedTextRange.start : 0)
      setGuesses(count => (markedTextRange === undefined ? count + 1 : 0))
    },
    /** The text was replaced by somebody else. */
    forget() {
      setComposing(0)
      setGuesses(0)
    },
  }
}
