import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { Scope } from '../../core/Scope'
import { network } from '../../native/network'
import { hasExpired } from './signedUrls'

/**
 * Loads a response again if its signed addresses have expired while the app was away: pictures and films that aren't on
 * the phone yet couldn't be loaded. Waits until the phone is online. Returns the function that stops this.
 */
export function renewExpired(read: () => unknown, load: () => Promise<unknown>): () => void {
  const life = new Scope()
  let isOnline = true
  const renew = () => {
    if (isOnline && hasExpired(read())) background(load(), 'renew expired addresses')
  }
  life.own(
    network.watch(({ isConnected }) => {
      const isBack = isConnected && !isOnline
      isOnline = isConnected
      if (isBack) renew()
    }),
  )
  life.own(appEvents.on('APP_STATE_CHANGE', state => state === 'active' && renew()))
  return life.end
}
