import { network } from '../native/network'

/** Runs the callback each time the phone is back online. Returns the function that stops this. */
export function onceOnlineAgain(run: () => void): () => void {
  let wasOffline = false
  return network.watch(({ isConnected }) => {
    if (isConnected && wasOffline) run()
    wasOffline = !isConnected
  })
}

/**
 * Loads what a screen needs: now, and again each time the phone is back online. `load` skips what is known. Returns the
 * function that stops this.
 */
export function loadOnline(load: () => void): () => void {
  load()
  return onceOnlineAgain(load)
}
