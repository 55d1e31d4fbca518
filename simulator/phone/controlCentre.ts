import { whileAsked } from '../react-native/AppState'
import { element } from './element'

/** Lies over an iPhone's app, which is "inactive" meanwhile, until somebody taps it away. */
export function openControlCentre() {
  if (document.getElementById('centre')) return
  const panel = element('button', { id: 'centre', 'aria-label': 'Close Control Centre' })
  document.body.append(panel)
  void whileAsked(
    new Promise(resolve => {
      panel.onclick = resolve
    }),
  ).then(() => panel.remove())
}
