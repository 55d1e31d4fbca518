import { useEffect, useLayoutEffect, useState } from 'react'
import type { GestureResponderEvent, NativeTouchEvent } from 'react-native'
import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'

const log = createLog('useMeantPress')

/** Milliseconds; a touch this soon after something has appeared or changed was meant for what was there before. */
export const UNSEEN = 400
/** Points between two taps of a finger that doesn't aim anew. */
const SAME_PLACE = 20

const NONE = { button: {}, x: Number.NaN, y: Number.NaN, at: 0 }
/** The last press of any button on the screen or dialog in front. */
let last = NONE

/** Called when another screen or dialog comes to the front. */
export const forgetPress = () => {
  last = NONE
}

/**
 * Ignores presses that were meant for something else: for what the button did until a moment ago, or for another button
 * that was in this place. `isNew` is true while the first applies.
 */
export function useMeantPress(
  onPress?: (event: GestureResponderEvent) => void,
  words?: string,
  replaces = words,
) {
  // Numbers may change at any time, as counters and prices do.
  const [meaning, before] = [words, replaces].map(text => text?.replace(/\d+/g, '#'))
  const [button] = useState({ appearedAt: Number.POSITIVE_INFINITY })
  useLayoutEffect(() => {
    button.appearedAt = performance.now()
  }, [button])
  const [known, setKnown] = useState(before)
  const isNew = known !== meaning
  useEffect(() => {
    if (!isNew) return
    const scope = new Scope()
    scope.after(UNSEEN, () => setKnown(meaning))
    return scope.end
  }, [isNew, meaning])

  const press = (event: GestureResponderEvent) => {
    const at = performance.now()
    // Screen readers and keyboards press without a place, or at 0; browsers leave out `nativeEvent` for some keys.
    const { pageX: x = 0, pageY: y = 0 } = (event.nativeEvent as Partial<NativeTouchEvent>) ?? {}
    const isSamePlace = x > 0 && Math.hypot(x - last.x, y - last.y) < SAME_PLACE
    const isOther =
      isSamePlace && last.button !== button && at - Math.max(button.appearedAt, last.at) < UNSEEN
    if (isNew || isOther) return log.info('ignored a press that was meant for what was there before')
    last = { button, x, y, at }
    onPress?.(event)
  }
  return { isNew, press: onPress && press }
}
