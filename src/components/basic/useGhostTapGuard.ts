import { useEffect, useRef, useState } from 'react'
import type { GestureResponderEvent } from 'react-native'
import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { TapTarget, UNSEEN } from './TapTarget'

const log = createLog('useGhostTapGuard')

/** Numbers may change at any time, as counters and prices do. */
const withoutNumbers = (words: string) => words.replace(/\d+/g, '#')

/**
 * Ignores presses that were meant for something else: for what the button did until a moment ago, or, if it is the
 * second tap of a double tap, for what was in this place. `isNew` is true while the first applies.
 */
export function useGhostTapGuard(
  onPress: (event: GestureResponderEvent) => void,
  interval?: number,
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

  const [target] = useState(() => new TapTarget())
  /** What the button was known to do when the finger went down: slow hands lift it much later. */
  const aim = useRef<string>(undefined)
  const touch = () => {
    aim.current = known
  }
  const press = (event: GestureResponderEvent) => {
    const isMeant = (aim.current ?? known) === meaning
    aim.current = undefined
    if (!isMeant) return log.info('ignored a press that was meant for what the button did before')
    if (target.accepts(event, interval)) onPress(event)
  }
  return { isNew, touch, press }
}
