import { NativeModules } from 'react-native'
import { isIOS } from './platform'

/** Restricts the app's orientation. On a host without this lock the app follows the device. */
export interface OrientationLock {
  lockToPortrait(): void
  lockToLandscapeLeft(): void
  lockToLandscapeRight(): void
  supportsLandscapeRight(): boolean
  unlockToAllOrientations(includesUpsideDown?: boolean): void
}

const host = NativeModules.CommonRNModule as Record<string, (() => void) | undefined> | undefined

export const orientation: OrientationLock = {
  lockToPortrait: () => host?.lockToPortrait?.(),
  lockToLandscapeLeft: () => host?.lockToLandscapeLeft?.(),
  lockToLandscapeRight: () => host?.lockToLandscapeRight?.(),
  supportsLandscapeRight: () => host?.lockToLandscapeRight !== undefined,
  unlockToAllOrientations(includesUpsideDown = false) {
    if (isIOS && includesUpsideDown && host?.unlockIncludingUpsideDown) host.unlockIncludingUpsideDown()
    else host?.unlockToAllOrientations?.()
  },
}
