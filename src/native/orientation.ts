import { NativeModules } from 'react-native'
import { isIOS } from './platform'

/**
 * Restricts the app's orientation, in addition to `ScreenStack`. Only this lock can choose one of the two landscape
 * orientations. The host decides which is left.
 */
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
