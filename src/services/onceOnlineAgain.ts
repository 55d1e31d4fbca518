import { network } from '../native/network'

/** Runs each time that the phone has lost the network and found one again. Returns the function that ends it. */
export function onceOnlineAgain(run: () => void): () => void {
  let wasOffline = false
  return network.watch(({ isConnected }) => {
    if (isConnected && wasOffline) run()
    wasOffline = !isConnected
  })
}
