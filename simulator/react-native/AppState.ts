import type { AppStateStatus } from 'react-native'
import { Emitter } from '../../src/core/Emitter'

const events = new Emitter<{ change: [AppStateStatus]; blur: []; focus: []; memoryWarning: [] }>()

const isPageHidden = () => typeof document !== 'undefined' && document.visibilityState === 'hidden'

/** The user can leave the app by its home bar, and the page that the phone stands on. */
let isAway = false
let current: AppStateStatus = isPageHidden() ? 'background' : 'active'

function update() {
  const next = isAway || isPageHidden() ? 'background' : 'active'
  if (next === current) return
  current = next
  events.emit('change', next)
}
if (typeof document !== 'undefined') document.addEventListener('visibilitychange', update)

export function setAway(away: boolean) {
  isAway = away
  update()
}

export default {
  isAvailable: true,
  get currentState() {
    return current
  },
  addEventListener: (name: 'change', listener: (state: AppStateStatus) => void) => ({
    remove: events.on(name, listener),
  }),
}
