import { action, observable, reaction } from 'mobx'
import { useSyncExternalStore } from 'react'
import { Dimensions, PixelRatio, StyleSheet } from 'react-native'
import type { Size } from '../core/geometry'
import { safeArea } from '../native/safeArea'

/** Size of the canvas for which every layout is designed, in design units. */
export const DESIGN_WIDTH = 750
const DESIGN_HEIGHT = 1468
/** Greatest width in points to which the canvas is scaled: tablets and landscape windows keep phone-sized elements. */
const WIDEST_SCALE = 440
const SMALLEST_FONT = 12
export const LINE_HEIGHT = 1.4

const screen = Dimensions.get('screen')
/** Size of the whole screen in portrait. Read once: it doesn't follow the window. */
export const SCREEN_WIDTH = Math.min(screen.width, screen.height)
export const SCREEN_HEIGHT = Math.max(screen.width, screen.height)
/** One physical pixel in points. */
export const PIXEL = 1 / PixelRatio.get()

const scaleWidth = observable.box(0)

/** Width in points to which the canvas is scaled. Observable. */
export const getLayoutScaleWidth = () => scaleWidth.get()
export const setLayoutScaleWidth = action((width: number) => scaleWidth.set(width))

const subscribe = (redraw: () => void) => reaction(getLayoutScaleWidth, redraw)

/** Returns the width to which layouts are scaled, and renders the component again when it changes. */
export const useLayoutScaleWidth = () => useSyncExternalStore(subscribe, getLayoutScaleWidth)

const isValid = (side: number | undefined): side is number => Number.isFinite(side) && side! > 0

/**
 * Sets the scale by the short side of the safe area, or of the window if the host can't report the safe area at once.
 */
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

/** Converts design units to points, for nearly every size, margin, radius and font size. */
export const W = (units: number) => Math.trunc((units / DESIGN_WIDTH) * scaleWidth.get())
/** Converts vertical design units to points, for the heights of full-screen overlays. */
export const H = (units: number) => Math.trunc((units / DESIGN_HEIGHT) * SCREEN_HEIGHT)
/** Returns a font size in proportion to the screen, but not below a readable one. */
const F = (units: number) => Math.max(SMALLEST_FONT, Math.trunc((units / DESIGN_WIDTH) * SCREEN_WIDTH))
/** Space below content that ends at the screen's bottom edge. */
export const bottomSapce = () => Math.max(safeArea.getInsets().bottom, W(30))
export const borderWidth = 2 * PIXEL

type Sheet = Parameters<typeof StyleSheet.create>[0]

/** Makes misspelled properties an error. */
type Known<Styles> = {
  [Name in keyof Styles]: { [Property in Exclude<keyof Styles[Name], keyof Sheet[string]>]: never }
}

/**
 * A style sheet that follows the layout scale: rebuilt when the scale changes, not on each render. The first build
 * determines which entries it has.
 */
export function responsiveStyles<Styles extends Sheet>(
  build: () => Styles & Sheet & Known<Styles>,
): Readonly<Styles> {
  const make = () => StyleSheet.create<Styles>(build())
  let width = getLayoutScaleWidth()
  let sheet = make()
  const entries = {} as Styles
  for (const name of Object.keys(sheet)) {
    Object.defineProperty(entries, name, {
      enumerable: true,
      get() {
        const current = getLayoutScaleWidth()
        if (current !== width) {
          width = current
          sheet = make()
        }
        return sheet[name]
      },
    })
  }
  return entries
}

/** Read by name in style modules. */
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
  /** The usual corner radius at the current scale. */
  get borderRadius() {
    return W(24)
  },
}

refreshLayoutScale()
Dimensions.addEventListener('change', refreshLayoutScale)
