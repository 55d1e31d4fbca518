import { clamp } from '../core/clamp'

interface Keyboard {
  height: number
  /** Where it begins. */
  screenY: number
}

/** How much of the window's lower end a keyboard covers, from what the system tells of it. */
export function keyboardCover(windowHeight: number, { height, screenY }: Keyboard, isIOS: boolean): number {
  const toLowerEdge = windowHeight - screenY
  // Beside real keys an iPhone's reaches below the screen, all but a bar of shortcuts.
  if (isIOS) return clamp(toLowerEdge, 0, height)
  // Android takes the navigation bar below it off its height, which a floating one hasn't got.
  return height > 0 ? Math.max(height, toLowerEdge) : 0
}
