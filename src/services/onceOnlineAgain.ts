import { network } from '../native/network'

/** Runs as soon as the phone has lost the network and found one again. Returns the function that gives up waiting. */
export function onceOnlineAgain(run: () => void): () => void {
  let wasOffline = false
  return network.watch(({ isConnected }) => {
    if (isConnected && wasOffline) run()
    wasOffline = !isConnected
  })
}
