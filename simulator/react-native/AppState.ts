import type { AppStateStatus } from 'react-native'
import { Emitter } from '../../src/core/Emitter'

const events = new Emitter<{ change: [AppStateStatus]; blur: []; focus: []; memoryWarning: [] }>()

const isPageHidden = () => typeof document !== 'undefined' && document.visibilityState === 'hidden'

/** The user can leave the app by its home bar, and the page that the phone stands on. */
let isAway = false
/** Something of the system's own lies over the app; only iPhones tell. */
let isCovered = false
let current: AppStateStatus = isPageHidden() ? 'background' : 'active'

function update() {
  const next = isAway || isPageHidden() ? 'background' : isCovered ? 'inactive' : 'active'
  if (next === current) return
  current = next
  events.emit('change', next)
}
if (typeof document !== 'undefined') document.addEventListener('visibilitychange', update)

export function setAway(away: boolean) {
  isAway = away
  update()
}

export function setCovered(covered: boolean) {
  isCovered = covered
  update()
}

export const runShortOfMemory = () => events.emit('memoryWarning')

export default {
  isAvailable: true,
  get currentState() {
    return current
  },
  addEventListener: (name: 'change' | 'memoryWarning', listener: (state: AppStateStatus) => void) => ({
    remove: events.on(name, listener as () => void),
  }),
}
