import { bottomSapce, W } from '../../../look/LayoutScale'
import { safeArea } from '../../../native/safeArea'
import { ChatInputBarMode } from '../ChatConstants'
import { getClothingPanelHeight, getInputMargin, getMinInputHeight } from './ChatInputBarStyles'

/** Between the keyboard and the input box. */
const KEYBOARD_GAP = 28

/** How far down its clip a role's face ends. */
const CHIN = 0.56

/** What is seen under the input box: a keyboard lies over the panel that it takes the place of. */
export const seenMode = (mode: ChatInputBarMode, keyboardHeight: number): ChatInputBarMode =>
  keyboardHeight > 0 ? ChatInputBarMode.TEXT_INPUT : mode

/** How far the input box stands above the screen's lower edge. With real keys, or ones that float, the system's bar is there. */
export const inputLift = (mode: ChatInputBarMode, keyboardHeight: number) =>
  seenMode(mode, keyboardHeight) === ChatInputBarMode.TEXT_INPUT
    ? Math.max(keyboardHeight, safeArea.getInsets().bottom) + W(KEYBOARD_GAP)
    : getClothingPanelHeight() + bottomSapce()

/** What the open composer takes of the screen: a panel or the keyboard, and the input box with its margins. */
function composerMetrics(mode: ChatInputBarMode, keyboardHeight: number): number {
  const box = getMinInputHeight() + getInputMargin()
  return mode === ChatInputBarMode.TEXT_INPUT
    ? keyboardHeight + box + getInputMargin()
    : getClothingPanelHeight() + bottomSapce() + box
}

interface Surroundings {
  width: number
  height: number
  /** What the status bar covers. */
  top: number
  keyboardHeight: number
  mode: ChatInputBarMode
  /** A chosen photo makes the input box higher. */
  extraBottom: number
}

export interface CompactMediaLayout {
  /** Where the scene begins. */
  top: number
  /** What the composer takes of the screen. */
  bottom: number
  /** Of the square that the role's clip fills. */
  side: number
  /** Among outfits the whole role is seen and stands on the composer; else it hangs from the top, and its feet are cut off. */
  stand: 'top' | 'bottom'
}

/** Where the role is while the composer is open. */
export function compactMediaLayout(around: Surroundings): CompactMediaLayout {
  const { width, height, top, mode } = around
  const bottom = composerMetrics(mode, around.keyboardHeight) + around.extraBottom
  const room = Math.max(0, height - top - bottom)
  if (mode === ChatInputBarMode.CLOTHING_PANEL) return { top, bottom, side: room, stand: 'bottom' }
  // On a low screen the role is smaller: nobody talks to a pair of ears.
  return { top, bottom, side: Math.min(1.5 * width, room / CHIN), stand: 'top' }
}
