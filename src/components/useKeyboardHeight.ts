import { useEffect, useState } from 'react'
import { background } from '../core/background'
import { Latest } from '../core/Latest'
import { KeyboardBridge, type KeyboardState } from './KeyboardBridge'

/** The keyboard's height in points, for a component that makes room for it and needs no help from iOS. */
export function useKeyboardHeight(isWatching = true): number {
  const [height, setHeight] = useState(0)
  useEffect(() => {
    if (!isWatching) return
    const apply = (state: KeyboardState) => setHeight(state.visible ? state.height : 0)
    KeyboardBridge.setIQKeyboardEnabled(false)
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
      KeyboardBridge.setIQKeyboardEnabled(true)
      setHeight(0)
    }
  }, [isWatching])
  return height
}
