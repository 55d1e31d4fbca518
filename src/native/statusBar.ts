import { NativeModules } from 'react-native'
import { isAndroid } from './platform'

/** Tells Android's host, which controls the status bar, too. On iOS the script alone does. */
export function tellStatusBar(isVisible: boolean) {
  if (isAndroid) NativeModules.CommonRNModule?.setStatusBarVisible?.(isVisible)
}
