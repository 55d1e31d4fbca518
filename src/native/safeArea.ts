import { NativeModules, StatusBar } from 'react-native'
import { isIOS } from './platform'

/** How far the system's bars reach into the window, in points. */
export interface Insets {
  top: number
  bottom: number
  left: number
  right: number
}

export interface SafeArea {
  /** The safe area's size, where the host can answer at once. */
  getSafeAreaSize?(): { width: number; height: number }
  getSafeAreaShortSide?(): number
  getInsets(): Insets
}

const host = NativeModules.CommonRNModule as Partial<SafeArea> | undefined

export const safeArea: SafeArea = {
  getSafeAreaSize: host?.getSafeAreaSize,
  getSafeAreaShortSide: host?.getSafeAreaShortSide,
  getInsets: () =>
    host?.getInsets?.() ?? {
      top: StatusBar.currentHeight ?? (isIOS ? 44 : 24),
      bottom: 0,
      left: 0,
      right: 0,
    },
}
