import { appEvents } from '../core/AppEvents'
import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'
import { network } from '../native/network'

/** Milliseconds. Nothing changes on another phone during a look at a notification. */
const SHORT_ABSENCE = 5 * SECOND

/**
 * For a screen that saves or sells something: another phone of the same user may have changed it while this app was
 * away. Returning to the app counts as opening the screen, so `load` runs, after a return without a network as soon as
 * the phone is online. It must leave alone what people are writing, reading or paying for, and shows a failure by
 * `toastUnlessKnown`. Returns the function that stops this.
 *
 * Leaving the app counts as closing the screen, too: a `WayOut` that saves without asking also saves then.
 */
export function onReturn(load: () => void): () => void {
  const life = new Scope()
  /** Undefined while the app is active. */
  let leftAt: number | undefined
  let isOutdated = false
  let isOnline = true
  const renew = () => {
    if (!isOutdated || !isOnline) return
    isOutdated = false
    load()
  }
  life.own(
    network.watch(({ isConnected }) => {
      isOnline = isConnected
      renew()
    }),
  )
  life.own(
    appEvents.on('APP_STATE_CHANGE', state => {
      if (state !== 'active') {
        leftAt ??= Date.now()
        return
      }
      isOutdated ||= leftAt !== undefined && Date.now() - leftAt > SHORT_ABSENCE
      leftAt = undefined
      renew()
    }),
  )
  return life.end
}
