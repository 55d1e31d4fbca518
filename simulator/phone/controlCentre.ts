import { whileAsked } from '../react-native/AppState'
import { element } from './element'

/** Opens the iPhone's control centre, which makes the app "inactive" until a tap closes it. */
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
