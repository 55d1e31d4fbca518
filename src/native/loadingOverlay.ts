import { NativeModules } from 'react-native'

interface LoadingOptions {
  /** "1" keeps every touch from what lies under it. */
  modal: '0' | '1'
  backgroundAlpha: string
  width: string
  height: string
  canDismiss: boolean
  /** A vector animation: its text on Android, the object on iOS. */
  animationJSON: unknown
  title: string
}

export interface LoadingOverlay {
  /** Answers with a text that names the overlay. */
  showLoading(options: LoadingOptions): Promise<string>
  hideLoading(index: string): void
}

export const loadingOverlay: LoadingOverlay = {
  showLoading: async options => NativeModules.RNLoading.showLoading(options),
  hideLoading: index => NativeModules.RNLoading.hideLoading(index),
}
