import { useEffect, useRef, useState } from 'react'
import type { GestureResponderEvent, NativeTouchEvent } from 'react-native'
import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'

const log = createLog('useGhostTapGuard')

/** Milliseconds; a touch this soon after something has appeared or changed was meant for what was there before. */
export const UNSEEN = 400
/** Points between two taps of a finger that doesn't aim anew. */
const SAME_PLACE = 20

/** Numbers may change at any time, as counters and prices do. */
const withoutNumbers = (words: string) => words.replace(/\d+/g, '#')

/** The last press of any button. */
let last = { meaning: '', x: 0, y: 0, at: Number.NEGATIVE_INFINITY }

/**
 * Ignores presses that were meant for something else: for what the button did until a moment ago, or, if it is the
 * second tap of a double tap, for another button that was in this place. `isNew` is true while the first applies.
 */
export function useGhostTapGuard(
  onPress: (event: GestureResponderEvent) => void,
  words = '',
  replaces = words,
) {
  const meaning = withoutNumbers(words)
  const [known, setKnown] = useState(withoutNumbers(replaces))
  const isNew = known !== meaning
  useEffect(() => {
    if (!isNew) return
    const scope = new Scope()
    scope.after(UNSEEN, () => setKnown(meaning))
    return scope.end
  }, [isNew, meaning])

  /** What the button was known to do when the finger went down: slow hands lift it much later. */
  const aim = useRef<string>(undefined)
  const touch = () => {
    aim.current = known
  }
  const press = (event: GestureResponderEvent) => {
    const isMeant = (aim.current ?? known) === meaning
    aim.current = undefined
    // Screen readers and keyboards press without a place, or at 0; browsers leave out `nativeEvent` for some keys.
    const { pageX: x = 0, pageY: y = 0 } = (event.nativeEvent as Partial<NativeTouchEvent>) ?? {}
    const at = performance.now()
    const isSecondTap = x > 0 && at - last.at < UNSEEN && Math.hypot(x - last.x, y - last.y) < SAME_PLACE
    if (!isMeant || (isSecondTap && last.meaning !== meaning))
      return log.info('ignored a press that was meant for what was there before')
    last = { meaning, x, y, at }
    onPress(event)
  }
  return { isNew, touch, press }
}
