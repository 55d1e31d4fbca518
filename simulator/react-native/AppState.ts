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

/** The user can leave the app by its home bar, and the page that the phone stands on. */
let isAway = false
/** An Android short of memory ends the app that was left: it starts anew when people come back. */
let isEnded = false
/** The phone's own questions, panels, pickers and shops that lie over the app. */
let asked = 0
/** Those that run beside the app, which then counts as left. */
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

/** Hears of people who leave the app by hand, and who come back. Under a question alone it stays in sight. */
export const onLeaving = (listener: (isAway: boolean) => void) => events.on('leaving', listener)

/**
 * Until somebody has answered the phone; the app has the answer a moment before it is back. Android starts all of it
 * apart from the app.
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

/** A link starts an app that was ended, too. */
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
