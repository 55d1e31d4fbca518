import type { AppStateStatus } from 'react-native'
import { Emitter } from '../../src/core/Emitter'
import { Scope } from '../../src/core/Scope'
import { address, isAndroid } from '../phone/address'

const events = new Emitter<{
  change: [AppStateStatus]
  blur: []
  focus: []
  memoryWarning: []
  leaving: [isAway: boolean]
}>()

const isPageHidden = () => typeof document !== 'undefined' && document.visibilityState === 'hidden'

/** The user has switched to the home screen. */
let isAway = false
/** Android has killed the app in the background, for lack of memory: it restarts when the user returns. */
let isEnded = false
/** Number of system dialogs, panels, pickers and stores that cover the app. */
let asked = 0
/** Number of those that run as a separate app, which puts this one into the background. */
let apart = 0
let current: AppStateStatus = isPageHidden() ? 'background' : 'active'

function update() {
  const isLeft = isAway || isPageHidden() || apart > 0
  const next = isLeft ? 'background' : asked ? 'inactive' : 'active'
  if (next === current) return
  current = next
  events.emit('change', next)
}
if (typeof document !== 'undefined') document.addEventListener('visibilitychange', update)

export function setAway(away: boolean) {
  if (away === isAway) return
  if (isEnded) return location.reload()
  isAway = away
  update()
  events.emit('leaving', away)
}

/** Fires when the user leaves the app by hand or returns. System dialogs don't count. */
export const onLeaving = (listener: (isAway: boolean) => void) => events.on('leaving', listener)

/**
 * Makes the app inactive until `answer` settles. The app gets the answer just before it becomes active again, as on
 * phones. On Android everything runs as a separate app.
 */
export function whileAsked<Answer>(answer: Promise<Answer>, isApart = isAndroid): Promise<Answer> {
  asked++
  if (isApart) apart++
  update()
  const goOn = () => {
    asked--
    if (isApart) apart--
    update()
  }
  return answer.finally(() => new Scope().after(0, goOn))
}

export function runShortOfMemory() {
  isEnded = isAndroid && isAway
  events.emit('memoryWarning')
}

/** Opens a link; restarts the app with it if that was killed. */
export function comeByLink(link: string, open: (link: string) => void) {
  if (!isEnded) {
    setAway(false)
    return open(link)
  }
  address.set('link', link)
  location.search = String(address)
}

export default {
  isAvailable: true,
  get currentState() {
    return current
  },
  addEventListener: (name: 'change' | 'memoryWarning', listener: (state: AppStateStatus) => void) => ({
    remove: events.on(name, listener as () => void),
  }),
}
