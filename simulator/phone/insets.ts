import type { Insets } from '../../src/native/safeArea'
import { hasThreeKeys, isAndroid, isRealPhone } from './address'

/** The navigation keys stay at the same end of the phone: in landscape they are at the right. */
const THREE_KEYS = {
  upright: { top: 32, bottom: 48, left: 0, right: 0 },
  landscape: { top: 28, bottom: 0, left: 32, right: 48 },
}
const ANDROID = {
  upright: { top: 32, bottom: 20, left: 0, right: 0 },
  landscape: { top: 28, bottom: 20, left: 32, right: 0 },
}
const IPHONE = {
  upright: { top: 47, bottom: 34, left: 0, right: 0 },
  landscape: { top: 0, bottom: 21, left: 47, right: 47 },
}
/** A low iPhone has a home button, and neither an island nor round corners. Lying it hides the status bar. */
const WITH_HOME_BUTTON = {
  upright: { top: 20, bottom: 0, left: 0, right: 0 },
  landscape: { top: 0, bottom: 0, left: 0, right: 0 },
}
/** Points of an iPhone's long side from which on it has no home button; `index.html` has the same. */
export const HOME_BAR_FROM = 780
const IPAD = { top: 24, bottom: 20, left: 0, right: 0 }
/** Points of an iPad's short side at least. */
const IPAD_FROM = 600

let ruler: HTMLElement | undefined

/** Phones report their safe area to style sheets only: reads it from an invisible element. */
function measure(): Insets {
  if (!ruler) {
    ruler = document.createElement('div')
    ruler.style.cssText =
      'position:fixed;visibility:hidden;padding:env(safe-area-inset-top) env(safe-area-inset-right) ' +
      'env(safe-area-inset-bottom) env(safe-area-inset-left)'
    document.body.append(ruler)
  }
  const style = getComputedStyle(ruler)
  const side = (name: 'Top' | 'Right' | 'Bottom' | 'Left') => Number.parseFloat(style[`padding${name}`]) || 0
  return { top: side('Top'), right: side('Right'), bottom: side('Bottom'), left: side('Left') }
}

/** Returns the phone's safe area insets, in points. */
export function insets(): Insets {
  if (isRealPhone) return measure()
  const [width, height] = typeof document === 'undefined' ? [390, 844] : [innerWidth, innerHeight]
  const position = width > height ? 'landscape' : 'upright'
  if (isAndroid) return (hasThreeKeys ? THREE_KEYS : ANDROID)[position]
  if (Math.min(width, height) >= IPAD_FROM) return IPAD
  return (Math.max(width, height) < HOME_BAR_FROM ? WITH_HOME_BUTTON : IPHONE)[position]
}
