import type { Haptics } from '../../src/native/haptics'

export const HapticModule: Haptics = {
  // Only phones have something to tick with; a laptop's browser knows the call and does nothing.
  impactLight: () => void globalThis.navigator?.vibrate?.(10),
}
