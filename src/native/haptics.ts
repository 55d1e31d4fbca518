import { NativeModules, Vibration } from 'react-native'
import { createLog } from '../core/log'
import { isIOS } from './platform'

const log = createLog('HapticModule')

export interface Haptics {
  /** A light tick under the finger: something was picked up or taken. */
  impactLight(): void
}

export const HapticModule: Haptics = {
  impactLight() {
    try {
      if (isIOS) NativeModules.KuvoHapticModule?.impactLight?.()
      else Vibration.vibrate(10)
    } catch (error) {
      log.error('no tick', { error })
    }
  },
}
