import { Dimensions, NativeModules, StatusBar, type TurboModule, TurboModuleRegistry } from 'react-native'
import type { Size } from '../core/geometry'
import { iosInsets } from './iosInsets'
import { isIOS, isIPhone } from './platform'

/** Points that the system's bars cover at each edge of the window. */
export interface Insets {
  top: number
  bottom: number
  left: number
  right: number
}

export interface SafeArea {
  /**
   * Size of the window without the system's bars, on Android also without those that are hidden now. Undefined if the
   * host doesn't know it.
   */
  getSafeAreaSize?(): Size | undefined
  /** Shorter side of the safe area, for hosts without `getSafeAreaSize`. */
  getSafeAreaShortSide?(): number
  getInsets(): Insets
}

const host = NativeModules.CommonRNModule as Partial<SafeArea> | undefined

function getSafeAreaSize(): Size | undefined {
  const size = host?.getSafeAreaSize?.()
  return size && size.width > 0 && size.height > 0 ? size : undefined
}

const isLandscape = ({ width, height }: Size) => width > height

interface StatusBarModule extends TurboModule {
  getConstants(): { HEIGHT: number }
}

let statusBarHeight = 0

/**
 * React Native reads `currentHeight` only once. If the window wasn't laid out by then it stays 0, so the module is asked
 * again.
 */
function getStatusBarHeight(): number {
  statusBarHeight ||=
    StatusBar.currentHeight ||
    (TurboModuleRegistry.get<StatusBarModule>('StatusBarManager')?.getConstants().HEIGHT ?? 0)
  return statusBarHeight || 24
}

/** The status bar, and the part of the window that lies beneath the navigation bar. */
function androidInsets(window: Size, safe?: Size): Insets {
  const top = getStatusBarHeight()
  return { top, bottom: safe ? Math.max(0, window.height - safe.height - top) : 0, left: 0, right: 0 }
}

export const safeArea: SafeArea = {
  getSafeAreaSize,
  getSafeAreaShortSide: host?.getSafeAreaShortSide,
  getInsets() {
    const window = Dimensions.get('window')
    const size = getSafeAreaSize()
    // While the phone is rotated, the host may still report the size from before.
    const safe = size && isLandscape(size) === isLandscape(window) ? size : undefined
    return isIOS ? iosInsets(window, safe, isIPhone) : androidInsets(window, safe)
  },
}
