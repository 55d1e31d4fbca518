import { network } from '../native/network'

/** Runs the callback each time the phone is back online. Returns the function that stops this. */
export function onceOnlineAgain(run: () => void): () => void {
  let wasOffline = false
  return network.watch(({ isConnected }) => {
    if (isConnected && wasOffline) run()
    wasOffline = !isConnected
  })
}
