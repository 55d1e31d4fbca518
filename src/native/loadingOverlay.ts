import { NativeModules } from 'react-native'

interface LoadingOptions {
  /** "1" blocks touches on everything beneath. */
  modal: '0' | '1'
  backgroundAlpha: string
  width: string
  height: string
  canDismiss: boolean
  /** A vector animation: as JSON text on Android, as an object on iOS. */
  animationJSON: unknown
  title: string
}

export interface LoadingOverlay {
  /** Resolves with the overlay's id. */
  showLoading(options: LoadingOptions): Promise<string>
  hideLoading(index: string): void
}

export const loadingOverlay: LoadingOverlay = {
  showLoading: async options => NativeModules.RNLoading.showLoading(options),
  hideLoading: index => NativeModules.RNLoading.hideLoading(index),
}
