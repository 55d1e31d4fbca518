import { isAndroid } from '../phone/address'
import { setAway } from './AppState'

type Listener = () => boolean | null | undefined

const listeners: Listener[] = []

/** Leaves the app; it goes on in the background, as Android does it. */
const exitApp = () => setAway(true)

/**
 * A press of the phone's back key: the newest listener that takes it keeps it from the others. Nobody takes it on the
 * first screen: Android then leaves the app. An iPhone has no such key; there it stands for the swipe back.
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
