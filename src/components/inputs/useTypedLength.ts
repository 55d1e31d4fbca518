import { useEffect, useState } from 'react'
import type { TextInputChangeEvent } from 'react-native'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'

/** The part of a text that an input method is still composing, such as pinyin before it becomes characters. */
interface MarkedTextRange {
  start: number
  end: number
}

/**
 * React Native doesn't report composition; only some hosts do. Without a report it counts as finished after this pause,
 * in milliseconds.
 */
const COMPOSED = SECOND

/** Counts a text's characters without those that an input method is still composing. */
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
    /** Composition may still shorten the text: don't warn about its length yet. */
    isOpen: guesses > 0,
    /** For the input's `onChange`. */
    onChange({ nativeEvent }: TextInputChangeEvent) {
      const { markedTextRange } = nativeEvent as { markedTextRange?: MarkedTextRange | null }
      setComposing(markedTextRange ? markedTextRange.end - markedTextRange.start : 0)
      setGuesses(count => (markedTextRange === undefined ? count + 1 : 0))
    },
    /** Call after replacing the text from outside. */
    forget() {
      setComposing(0)
      setGuesses(0)
    },
  }
}
