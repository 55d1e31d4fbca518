import { safeArea } from '../../native/safeArea'
import { KeyboardSpacer } from './KeyboardSpacer'
import { useKeyboardHeight } from './useKeyboardHeight'

/** Between the content and the keyboard, in points. */
const GAP = 12

/**
 * Put this last on a page with fields: moves the content above it up when the keyboard opens. Also leaves room for the
 * system's bar, which the keyboard covers.
 */
export function KeyboardAvoidingSpacer() {
  const height = useKeyboardHeight()
  const bar = Math.max(0, safeArea.getInsets().bottom - GAP)
  return <KeyboardSpacer height={Math.max(0, height - bar)} />
}
