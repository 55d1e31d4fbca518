import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { hasExpired } from './signedAnew'

/**
 * Loads a response again if its signed addresses have expired while the app was away: pictures and films that aren't on
 * the phone yet couldn't be loaded. Returns the function that stops this.
 */
export const renewExpired = (read: () => unknown, load: () => Promise<unknown>) =>
  appEvents.on('APP_STATE_CHANGE', state => {
    if (state === 'active' && hasExpired(read())) background(load(), 'renew expired addresses')
  })
