import { useEffect, useState } from 'react'
import { background } from '../../core/background'
import { Latest } from '../../core/Latest'
import { KeyboardBridge, type KeyboardState } from './KeyboardBridge'

/**
 * The keyboard's height in points, for a component that makes room for it. One whose fields are always in sight then
 * needs no help from iOS, which otherwise scrolls to them.
 */
export function useKeyboardHeight(isWatching = true, { needsHelp = false } = {}): number {
  const [height, setHeight] = useState(0)
  useEffect(() => {
    if (!isWatching) return
    const apply = (state: KeyboardState) => setHeight(state.visible ? state.height : 0)
    if (!needsHelp) KeyboardBridge.setIQKeyboardEnabled(false)
    // It may be up already, and then says nothing.
    const first = new Latest()
    background(first.run(KeyboardBridge.getKeyboardState, apply), 'asking for the keyboard')
    const stop = KeyboardBridge.startKeyboardStateListening(state => {
      first.cancel()
      apply(state)
    })
    return () => {
      first.cancel()
      stop()
      if (!needsHelp) KeyboardBridge.setIQKeyboardEnabled(true)
      setHeight(0)
    }
  }, [isWatching, needsHelp])
  return height
}
