import { KeyboardSpacer } from './KeyboardSpacer'
import { useKeyboardHeight } from './useKeyboardHeight'

/** The last thing on a page with fields: what stands above it moves up with the keyboard. */
export const KeyboardRoom = () => <KeyboardSpacer height={useKeyboardHeight()} />
