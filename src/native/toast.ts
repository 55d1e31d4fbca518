import { NativeModules } from 'react-native'

export interface ToastOptions {
  message: string
  duration: 'short' | 'long'
}

export interface NativeToast {
  show(options: ToastOptions): void
}

/** Style that the host expects with every toast. */
const LOOKS = {
  position: 'center',
  addPixelsY: 0,
  backgroundColor: '000000',
  backgroundAlpha: 1,
  textColor: 'ffffff',
  fontSize: 16,
  textAlignment: 'center',
  numberOfLines: 0,
}

export const nativeToast: NativeToast = {
  show: options =>
    NativeModules.Toast?.show({ ...options, ...LOOKS, showTimeInt: options.duration === 'long' ? 5 : 2 }),
}
