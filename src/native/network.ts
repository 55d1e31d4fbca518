import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network'
import { background } from '../core/background'

export interface Connectivity {
  isConnected: boolean
  /** "wifi", "cellular", "none", … */
  type: string
}

export interface Network {
  /** Tells the present state soon, and every change. Returns the function that stops listening. */
  watch(listener: (state: Connectivity) => void): () => void
}

const connectivity = ({ isConnected, type }: NetworkState): Connectivity => ({
  isConnected: isConnected === true,
  type: String(type ?? 'unknown').toLowerCase(),
})

export const network: Network = {
  watch(listener) {
    const subscription = addNetworkStateListener(state => listener(connectivity(state)))
    // The first state isn't announced by itself.
    const asked = getNetworkStateAsync().then(state => listener(connectivity(state)))
    background(asked, 'asking how the phone is connected')
    return () => subscription.remove()
  },
}
