import { Dimensions, NativeModules, StatusBar } from 'react-native'
import { iosInsets, type Size } from './iosInsets'
import { isIOS, isIPhone } from './platform'

/** How far the system's bars reach into the window, in points. */
export interface Insets {
  top: number
  bottom: number
  left: number
  right: number
}

export interface SafeArea {
  /** The safe area's size, where the host can answer at once and knows it. */
  getSafeAreaSize?(): Size | undefined
  getSafeAreaShortSide?(): number
  getInsets(): Insets
}

const host = NativeModules.CommonRNModule as Partial<SafeArea> | undefined

function getSafeAreaSize(): Size | undefined {
  const size = host?.getSafeAreaSize?.()
  return size && size.width > 0 && size.height > 0 ? size : undefined
}

const isLying = ({ width, height }: Size) => width > height

/** The status bar, and what the navigation bar covers of a window that reaches under it. */
function androidInsets(window: Size, safe?: Size): Insets {
  // It is 0 for a script that was faster than the first layout.
  const top = StatusBar.currentHeight || 24
  return { top, bottom: safe ? Math.max(0, window.height - safe.height - top) : 0, left: 0, right: 0 }
}

export const safeArea: SafeArea = {
  getSafeAreaSize,
  getSafeAreaShortSide: host?.getSafeAreaShortSide,
  getInsets() {
    const window = Dimensions.get('window')
    const size = getSafeAreaSize()
    // While the phone turns, the host may still speak of how it was held before.
    const safe = size && isLying(size) === isLying(window) ? size : undefined
    return isIOS ? iosInsets(window, safe, isIPhone) : androidInsets(window, safe)
  },
}
