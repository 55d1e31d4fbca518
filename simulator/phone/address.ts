/** What the phone's address says of it: `?os=android&market=china&lang=zh-CN`. In Node it says nothing. */
export const address = new URLSearchParams(typeof location === 'undefined' ? '' : location.search)

export const isAndroid = address.get('os') === 'android'
/** Its API level. An older one can be had: `?os=android&android=30`. */
export const androidVersion = Number(address.get('android') ?? 34)
/** An Android with keys for back, home and recent apps in place of gestures: `?os=android&keys=three`. */
export const hasThreeKeys = isAndroid && address.get('keys') === 'three'
/** Google Play or the App Store say nothing: `?shop=silent`. */
export const isShopLost = () => address.get('shop') === 'silent'

/**
 * A real phone's browser shows the page by itself: there the app fills the window, and the status bar and the
 * keyboard are the phone's own.
 */
export const isRealPhone =
  typeof document !== 'undefined' &&
  window.top === window &&
  window.matchMedia('(hover: none) and (pointer: coarse)').matches
