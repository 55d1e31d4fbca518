import { bottomSapce, W } from '../../../look/LayoutScale'
import { safeArea } from '../../../native/safeArea'
import { ChatInputBarMode } from '../ChatConstants'
import { getReplyHeight } from '../replyView/MessageView'
import { getClothingPanelHeight, getInputMargin, getMinInputHeight } from './ChatInputBarStyles'

/** Design units between the keyboard and the input box. */
const KEYBOARD_GAP = 28

/** Shares of the clip's height from its top: the tips of the longest ears, and the lower lids of the lowest eyes. */
const EARS = 0.16
const EYES = 0.51
/** Lines of a usual reply. Her place doesn't follow the words, or she would move while they are typed. */
const LINES = 2

/** What is visible below the input box: an open keyboard covers the panel. */
export const seenMode = (mode: ChatInputBarMode, keyboardHeight: number): ChatInputBarMode =>
  keyboardHeight > 0 ? ChatInputBarMode.TEXT_INPUT : mode

/**
 * Distance from the screen's lower edge to the input box. With a hardware or floating keyboard only the system's bar is
 * below it.
 */
export const inputLift = (mode: ChatInputBarMode, keyboardHeight: number) =>
  seenMode(mode, keyboardHeight) === ChatInputBarMode.TEXT_INPUT
    ? Math.max(keyboardHeight, safeArea.getInsets().bottom) + W(KEYBOARD_GAP)
    : getClothingPanelHeight() + bottomSapce()

/** Height of the open composer: keyboard or panel, and the input box with its margins. */
function composerMetrics(mode: ChatInputBarMode, keyboardHeight: number): number {
  const box = getMinInputHeight() + getInputMargin()
  return mode === ChatInputBarMode.TEXT_INPUT
    ? keyboardHeight + box + getInputMargin()
    : getClothingPanelHeight() + bottomSapce() + box
}

interface Surroundings {
  width: number
  height: number
  /** Height of the status bar. */
  top: number
  keyboardHeight: number
  mode: ChatInputBarMode
  /** Additional height of the input box with a photo. */
  extraBottom: number
}

export interface CompactMediaLayout {
  /** Upper edge of the clip; may lie above the screen's, since there is nothing over her ears. */
  top: number
  /** Height of the composer. */
  bottom: number
  /** Length of the square that the role's clip fills. */
  side: number
  /**
   * With the outfit panel the whole role is visible and aligned to the composer. Otherwise the clip is aligned to the
   * top, and its lower part is covered.
   */
  stand: 'top' | 'bottom'
}

/** Returns the role's place above the open composer. */
export function compactMediaLayout(around: Surroundings): CompactMediaLayout {
  const { width, height, top, mode } = around
  const bottom = composerMetrics(mode, around.keyboardHeight) + around.extraBottom
  const room = Math.max(0, height - top - bottom)
  if (mode === ChatInputBarMode.CLOTHING_PANEL) return { top, bottom, side: room, stand: 'bottom' }
  // Her eyes stay above her words: on a low screen she stands higher, and is smaller if that isn't enough. With a photo
  // in the input box there may be too little room for both.
  const free = Math.max(room / 2, room - getReplyHeight(LINES))
  const side = Math.min(1.5 * width, free / (EYES - EARS))
  return { top: top + Math.min(0, free - EYES * side), bottom, side, stand: 'top' }
}
