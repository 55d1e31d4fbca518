import { when } from 'mobx'
import { appEvents } from '../core/AppEvents'
import { SECOND } from '../core/time'
import { network } from '../native/network'
import { DeviceListService } from './devices/DeviceListService'
import { NoAnswer } from './requests/ApiResponse'

/** Longest wait for the phone's own device, which the server may refuse: most screens load without it. */
const MAX_WAIT = 5 * SECOND

/**
 * Runs the callback each time the phone is back online, and each time the user returns to the app: after a Wi-Fi's
 * sign-in page, or busy servers, the phone was never offline. After a start without a network it first waits until the
 * session has set the phone's own device. Returns the function that stops this.
 */
export function onReconnect(run: () => void): () => void {
  let wasOffline = false
  let stopWaiting = () => {}
  const stop = network.watch(({ isConnected }) => {
    if (isConnected && !wasOffline) return
    wasOffline = !isConnected
    stopWaiting()
    if (isConnected)
      stopWaiting = when(DeviceListService.isPhoneKnown, run, { timeout: MAX_WAIT, onError: run })
  })
  const stopListening = appEvents.on('APP_STATE_CHANGE', state => state === 'active' && run())
  return () => {
    stop()
    stopListening()
    stopWaiting()
  }
}

/** Sends a request, and repeats it once the phone is online if there was no answer. For what a screen can wait for. */
export async function retryOnReconnect<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  let stop = () => {}
  // Begins before the request, which may fail only after the phone is back online.
  const isOnline = new Promise<void>(resolve => {
    stop = onReconnect(resolve)
  })
  try {
    return await ask()
  } catch (error) {
    if (!(error instanceof NoAnswer)) throw error
    await isOnline
  } finally {
    stop()
  }
  return retryOnReconnect(ask)
}
