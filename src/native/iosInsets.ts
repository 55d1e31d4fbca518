import type { Size } from '../core/geometry'

/** Height in points that the home bar takes. On a phone without one, the status bar takes no more than this. */
const HOME_BAR = { iPhone: 34, iPad: 20 }
/** Points that an iPhone with a notch keeps free, for hosts that don't report it. */
const USUAL = { upright: { height: 81, width: 0 }, landscape: { height: 21, width: 94 } }

/**
 * Returns what notch, status bar and home bar cover. The host only reports the size of the safe area, but the rest is
 * divided in the same way on all phones.
 */
export function iosInsets(window: Size, safe: Size | undefined, isIPhone: boolean) {
  const isLandscape = window.width > window.height
  const covered = safe
    ? { height: Math.max(0, window.height - safe.height), width: Math.max(0, window.width - safe.width) }
    : USUAL[isLandscape ? 'landscape' : 'upright']
  const homeBar = covered.height > HOME_BAR.iPhone ? HOME_BAR[isIPhone ? 'iPhone' : 'iPad'] : 0
  const bottom = isIPhone && isLandscape ? covered.height : homeBar
  return { top: covered.height - bottom, bottom, left: covered.width / 2, right: covered.width / 2 }
}
