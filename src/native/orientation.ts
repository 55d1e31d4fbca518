import { NativeModules } from 'react-native'
import { isIOS } from './platform'

/**
 * Chooses one of the two landscape orientations; the host decides which is left. Portrait or landscape is up to
 * `ScreenStack`, which may set Android's `requestedOrientation` after these calls. So a landscape lock only has to
 * exclude the other landscape orientation until the next call, and the rest nothing: iOS ends the app if lock and screen
 * have no orientation in common, even for the moment in which screens change.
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
