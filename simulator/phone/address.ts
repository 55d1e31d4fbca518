/** Settings of the phone from the page's address, such as `?os=android&market=china&lang=zh-CN`. Empty in Node. */
export const address = new URLSearchParams(typeof location === 'undefined' ? '' : location.search)

export const isAndroid = address.get('os') === 'android'
/** The Android API level; `?os=android&android=30` sets an older one. */
export const androidVersion = Number(address.get('android') ?? 34)
/** `?os=android&keys=three`: navigation keys for back, home and recent apps instead of gestures. */
export const hasThreeKeys = isAndroid && address.get('keys') === 'three'
/** `?shop=silent`: App Store or Google Play never respond. */
export const isShopLost = () => address.get('shop') === 'silent'

/**
 * True if the page is open in a phone's own browser: the app fills the window, and status bar and keyboard are real.
 */
export const isRealPhone =
  typeof document !== 'undefined' &&
  window.top === window &&
  window.matchMedia('(hover: none) and (pointer: coarse)').matches
