import { clamp } from '../core/clamp'

interface Keyboard {
  height: number
  /** Upper edge of the keyboard. */
  screenY: number
}

/** Returns how many points at the window's lower end are covered by the keyboard. */
export function keyboardCover(windowHeight: number, { height, screenY }: Keyboard, isIOS: boolean): number {
  const toLowerEdge = windowHeight - screenY
  // With a hardware keyboard, iOS reports one that lies below the screen except for its bar of shortcuts.
  if (isIOS) return clamp(toLowerEdge, 0, height)
  // Android's height excludes the navigation bar beneath the keyboard. A floating keyboard has no height.
  return height > 0 ? Math.max(height, toLowerEdge) : 0
}
