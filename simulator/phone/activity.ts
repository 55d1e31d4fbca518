import { AppRegistry } from 'react-native'
import { setAway } from '../react-native/AppState'

let root: { unmount(): void } | undefined

/** Draws the app. */
export function drawApp() {
  const rootTag = document.getElementById('root') as never
  root = AppRegistry.runApplication('main', { initialProps: {}, rootTag }) as unknown as typeof root
}

/**
 * Closes and reopens all screens while the script keeps running, as Android does for another text size or an unfolded
 * phone: it builds the Activity anew.
 */
export function rebuildActivity() {
  setAway(true)
  root?.unmount()
  drawApp()
  setAway(false)
}
