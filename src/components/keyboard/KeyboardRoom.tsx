import { safeArea } from '../../native/safeArea'
import { KeyboardSpacer } from './KeyboardSpacer'
import { useKeyboardHeight } from './useKeyboardHeight'

/** In points, between a button and the keyboard. */
const GAP = 12

/**
 * The last thing on a page with fields: what stands above it moves up with the keyboard. It keeps clear of the system's
 * bar by itself, which the keyboard covers.
 */
export function KeyboardRoom() {
  const height = useKeyboardHeight()
  const bar = Math.max(0, safeArea.getInsets().bottom - GAP)
  return <KeyboardSpacer height={Math.max(0, height - bar)} />
}
