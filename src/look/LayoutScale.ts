import { action, observable } from 'mobx'
import { Dimensions, PixelRatio } from 'react-native'
import { safeArea } from '../native/safeArea'

/** The canvas that every layout is drawn on: 750 units wide, 1468 high. */
export const DESIGN_WIDTH = 750
const DESIGN_HEIGHT = 1468
/** Tablets and landscape windows keep phone-sized elements. */
const WIDEST_SCALE = 440
const SMALLEST_FONT = 12
export const LINE_HEIGHT = 1.4

const screen = Dimensions.get('screen')
/** The sides of the whole screen, read once: they don't follow the window. */
export const SCREEN_WIDTH = Math.min(screen.width, screen.height)
export const SCREEN_HEIGHT = Math.max(screen.width, screen.height)
/** One physical pixel in points. */
export const PIXEL = 1 / PixelRatio.get()

const scaleWidth = observable.box(0)

/** The width that the canvas is scaled to; observers that read it redraw when it changes. */
export const getLayoutScaleWidth = () => scaleWidth.get()
export const setLayoutScaleWidth = action((width: number) => scaleWidth.set(width))

interface Size {
  width: number
  height: number
}
const isValid = (side: number | undefined): side is number => Number.isFinite(side) && side! > 0

/** Follows the short side of the safe area, or of the window where the host can't answer at once. */
export function refreshLayoutScale(event?: { window?: Size }) {
  const window = event?.window ?? Dimensions.get('window')
  const safe = safeArea.getSafeAreaSize?.()
  let short: number
  if (safe) short = Math.min(safe.width, safe.height)
  else {
    if (!isValid(window.width) || !isValid(window.height)) return
    const answer = safeArea.getSafeAreaShortSide?.()
    short = isValid(answer) ? answer : Math.min(window.width, window.height)
  }
  const width = Math.min(short, WIDEST_SCALE)
  if (width !== scaleWidth.get()) setLayoutScaleWidth(width)
}

/** Design units to points: the unit of nearly every size, margin, radius and font size. */
export const W = (units: number) => Math.trunc((units / DESIGN_WIDTH) * scaleWidth.get())
/** Vertical design units, for the heights of full-screen overlays. */
export const H = (units: number) => Math.trunc((units / DESIGN_HEIGHT) * SCREEN_HEIGHT)
/** A font size that follows the screen, never below what can be read. */
const F = (units: number) => Math.max(SMALLEST_FONT, Math.trunc((units / DESIGN_WIDTH) * SCREEN_WIDTH))
/** Room under content that ends at the screen's bottom edge. */
export const bottomSapce = () => Math.max(safeArea.getInsets().bottom, W(30))
export const borderWidth = 2 * PIXEL

/** What style modules read by name. */
export default {
  PIXEL,
  SCREEN_WIDTH,
  SCREEN_HEIGHT,
  W,
  H,
  F,
  bottomSapce,
  LINE_HEIGHT,
  borderWidth,
  /** The usual corner, at the scale of the moment. */
  get borderRadius() {
    return W(24)
  },
}

refreshLayoutScale()
Dimensions.addEventListener('change', refreshLayoutScale)
