import type { Insets } from '../../native/safeArea'

export interface SheetWishes {
  /** Replaces the comparison of the window's width and height. */
  isLandscape?: boolean
  /** Centres the sheet vertically; otherwise it is at the bottom. Default: only in landscape. */
  centered?: boolean
  /** Landscape: allows nearly the whole height, including that of the system bars. */
  isTall?: boolean
  /** Landscape: bottom inset in points for phones that report none. */
  fallbackBottomInset?: number
  /** Portrait: width as a fraction of the screen's. */
  portraitWidthRatio?: number
  /** Applies the insets at the sides in portrait, too. */
  insetPortraitSides?: boolean
  /** Landscape: scales the portrait design down instead of laying it out anew. */
  scaleContent?: boolean
}

interface Surroundings {
  width: number
  height: number
  insets: Insets
  keyboard: number
  /** The design's full width, in points. */
  scaleWidth: number
}

/** Space above and below a tall sheet, as a fraction of the screen's height. */
const EDGE = 0.025

/**
 * Computes the place of a sheet. In portrait it spans the bottom of the screen; in landscape it is centred, half as
 * wide, and above the keyboard.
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
  const scale = landscape && wishes.scaleContent && scaleWidth > 0 ? contentWidth / scaleWidth : 1

  // In landscape a sheet at the bottom extends below the system bars; its content needs the padding instead.
  const isLow = landscape && !centered
  const edge = isLow ? keyboard : bottom
  return {
    landscape,
    centered,
    /** The part of the screen that is available to the sheet. */
    box: { top, bottom: edge, left, right },
    frame: { width: contentWidth / scale, height: Math.max(1, height - top - edge) / scale },
    scale,
    width: contentWidth,
    /** Before scaling, like `bottomPadding`. */
    maxHeight: Math.max(1, height - top - bottom) / scale,
    bottomPadding: isLow ? (bottom - keyboard) / scale : undefined,
  }
}
