import { action, observable } from 'mobx'
import type { OrientationLock } from '../../src/native/orientation'

export type Turn = 'portrait' | 'landscape' | 'any'

/** The orientations that the app allows; the frame turns the phone accordingly. */
export const allowedTurn = observable.box<Turn>('any')
const allow = (turn: Turn) => action(() => allowedTurn.set(turn))

export const orientation: OrientationLock = {
  lockToPortrait: allow('portrait'),
  lockToLandscapeLeft: allow('landscape'),
  lockToLandscapeRight: allow('landscape'),
  supportsLandscapeRight: () => true,
  unlockToAllOrientations: allow('any'),
}
