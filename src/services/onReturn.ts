import { appEvents } from '../core/AppEvents'
import { background } from '../core/background'
import { Latest } from '../core/Latest'
import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'
import { network } from '../native/network'
import { ApiClient } from './requests/ApiClient'

/** Milliseconds. Nothing changes on another phone during a look at a notification, or between two fields. */
const SHORT_WHILE = 5 * SECOND

/**
 * For a screen that saves or sells something: another phone of the same user may have changed it while this app was
 * away. Returning to the app counts as opening the screen, so `load` runs. It leaves alone what people are writing,
 * reading or paying for, locks nothing, and shows a failure by `toastUnlessKnown`. Returns the function that stops this.
 *
 * Phones often wake before their connection does. So if a request gets no answer before the promise of `load` settles,
 * `load` runs again once the phone is back online, or at the next return, however short the absence. Only a store that
 * repeats failed requests itself returns no promise.
 *
 * With `isForm`, beginning to write counts as opening the screen, too, and so does a press on what is shown as chosen
 * already: a phone that lies lit beside another one never leaves the app.
 *
 * Leaving the app counts as closing the screen, too: a `WayOut` that saves without asking also saves then.
 */
export function onReturn(load: () => unknown, { isForm = false } = {}): () => void {
  const life = new Scope()
  const loading = new Latest()
  /** Undefined while the app is active. */
  let leftAt: number | undefined
  let askedAt = Date.now()
  let isOutdated = false
  const renew = () => {
    if (!isOutdated) return
    askedAt = Date.now()
    const { unanswered } = ApiClient
    const loaded = loading.run(
      async () => load(),
      () => {
        isOutdated = ApiClient.unanswered > unanswered
      },
    )
    background(loaded, 'load again what another phone may have changed')
  }
  life.own(loading.cancel)
  life.own(
    network.watch(({ isConnected }) => {
      if (isConnected) renew()
    }),
  )
  life.own(
    appEvents.on('APP_STATE_CHANGE', state => {
      if (state !== 'active') {
        leftAt ??= Date.now()
        return
      }
      isOutdated ||= leftAt !== undefined && Date.now() - leftAt > SHORT_WHILE
      leftAt = undefined
      renew()
    }),
  )
  if (isForm)
    life.own(
      appEvents.on('WRITING_BEGINS', () => {
        if (Date.now() - askedAt <= SHORT_WHILE) return
        isOutdated = true
        renew()
      }),
    )
  return life.end
}
