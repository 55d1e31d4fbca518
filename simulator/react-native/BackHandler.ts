import { isAndroid } from '../phone/address'
import { setAway } from './AppState'

type Listener = () => boolean | null | undefined

const listeners: Listener[] = []

/** Puts the app into the background, as Android does. */
const exitApp = () => setAway(true)

/**
 * Presses the back key: listeners are called from the newest to the oldest, until one returns true. If none does,
 * Android leaves the app. On an iPhone this stands for the swipe back. Returns whether a listener took it.
 */
export function pressBack(): boolean {
  const isTaken = [...listeners].reverse().some(listener => listener())
  if (!isTaken && isAndroid) exitApp()
  return isTaken
}

export default {
  exitApp,
  addEventListener(_name: 'hardwareBackPress', listener: Listener) {
    listeners.push(listener)
    return { remove: () => void listeners.splice(listeners.indexOf(listener) >>> 0, 1) }
  },
}
