import { useEffect, useState } from 'react'
import { background } from '../../core/background'
import { LatestTask } from '../../core/LatestTask'
import { KeyboardBridge, type KeyboardState } from './KeyboardBridge'

/**
 * Returns the keyboard's height in points, for a component that makes room for it. By default this switches off iOS's
 * automatic scrolling to the focused field; `needsHelp` keeps it, for fields that may be out of view.
 */
export function useKeyboardHeight(isWatching = true, { needsHelp = false } = {}): number {
  const [height, setHeight] = useState(0)
  useEffect(() => {
    if (!isWatching) return
    const apply = (state: KeyboardState) => setHeight(state.visible ? state.height : 0)
    if (!needsHelp) KeyboardBridge.setIQKeyboardEnabled(false)
    // Change events don't report a keyboard that is already open.
    const first = new LatestTask()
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
