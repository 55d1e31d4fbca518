import type { Insets } from '../../native/safeArea'

export interface SheetWishes {
  /** Given by a screen that knows better than the window's sides. */
  isLandscape?: boolean
  /** In the middle of the screen, not at its lower end. */
  centered?: boolean
  /** Lying, it may take nearly the whole height, that of the bars too. */
  isTall?: boolean
  /** Room below a lying sheet on a phone that reports none. */
  fallbackBottomInset?: number
  /** How much of the width an upright sheet takes. */
  portraitWidthRatio?: number
  /** Keeps clear of the side insets also upright. */
  insetPortraitSides?: boolean
  /** Lying, the sheet keeps its upright design and is drawn smaller. */
  scaleContent?: boolean
}

interface Surroundings {
  width: number
  height: number
  insets: Insets
  keyboard: number
  /** The points that the design's width takes. */
  scaleWidth: number
}

/** What a tall sheet leaves free above and below, of the screen's height. */
const EDGE = 0.025

/**
 * Where a sheet stands: upright at the lower end of the screen, as wide as it is; lying in its middle, half as wide,
 * above the keyboard.
 */
export function sheetLayout(
  { width, height, insets, keyboard, scaleWidth }: Surroundings,
  wishes: SheetWishes,
) {
  const landscape = wishes.isLandscape ?? width > height
  const centered = wishes.centered ?? landscape
  const hasSides = landscape || wishes.insetPortraitSides
  const left = hasSides ? insets.left : 0
  const right = hasSides ? insets.right : 0
  const edges = wishes.isTall ? { top: height * EDGE, bottom: height * EDGE } : insets
  const top = landscape ? edges.top : 0
  const available = width - left - right

  const barRoom = edges.bottom || (wishes.fallbackBottomInset ?? 0)
  const bottom = landscape ? Math.max(barRoom, keyboard) : wishes.centered ? keyboard : 0
  const contentWidth = Math.max(1, landscape ? available / 2 : available * (wishes.portraitWidthRatio ?? 1))
  const maxHeight = Math.max(1, height - top - bottom)
  const scale = landscape && wishes.scaleContent && scaleWidth > 0 ? contentWidth / scaleWidth : 1

  // A lying sheet at the lower end reaches under the bars and keeps clear of them by itself.
  const isLow = landscape && !centered
  const edge = isLow ? keyboard : bottom
  return {
    landscape,
    centered,
    /** The part of the screen that the sheet may take. */
    box: { top, bottom: edge, left, right },
    frame: { width: contentWidth / scale, height: Math.max(1, height - top - edge) / scale },
    scale,
    width: contentWidth,
    maxHeight,
    bottomPadding: isLow ? (bottom - keyboard) / scale : undefined,
  }
}
