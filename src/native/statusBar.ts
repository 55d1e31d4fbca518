import { NativeModules } from 'react-native'
import { isAndroid } from './platform'

/** Android's host has a hand in it, too; iPhones leave it to the script alone. */
export function tellStatusBar(isVisible: boolean) {
  if (isAndroid) NativeModules.CommonRNModule?.setStatusBarVisible?.(isVisible)
}
