import { setCovered } from '../react-native/AppState'
import { element } from './element'

/** Lies over an iPhone's app, which is "inactive" meanwhile, until somebody taps it away. */
export function openControlCentre() {
  const panel = element('button', { id: 'centre', 'aria-label': 'Close Control Centre' })
  panel.onclick = () => {
    panel.remove()
    setCovered(false)
  }
  document.body.append(panel)
  setCovered(true)
}
