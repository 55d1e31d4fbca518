export interface Size {
  width: number
  height: number
}

/** How high the home bar's room is; a phone without one has at most a status bar of this height. */
const HOME_BAR = { iPhone: 34, iPad: 20 }
/** What an iPhone with a notch keeps free, upright and lying, should the host not say it. */
const USUAL = { upright: { height: 81, width: 0 }, lying: { height: 21, width: 94 } }

/**
 * What notch, status bar and home bar cover. The host only tells the size of what is left, but all phones share the
 * rest out in the same way.
 */
export function iosInsets(window: Size, safe: Size | undefined, isIPhone: boolean) {
  const isLying = window.width > window.height
  const covered = safe
    ? { height: Math.max(0, window.height - safe.height), width: Math.max(0, window.width - safe.width) }
    : USUAL[isLying ? 'lying' : 'upright']
  const homeBar = covered.height > HOME_BAR.iPhone ? HOME_BAR[isIPhone ? 'iPhone' : 'iPad'] : 0
  const bottom = isIPhone && isLying ? covered.height : homeBar
  return { top: covered.height - bottom, bottom, left: covered.width / 2, right: covered.width / 2 }
}
