import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network'
import { background } from '../core/background'

export interface Connectivity {
  isConnected: boolean
  /** "wifi", "cellular", "none" and others. */
  type: string
}

export interface Network {
  /** Calls `listener` with the current state soon, and on every change. Returns the function that removes it. */
  watch(listener: (state: Connectivity) => void): () => void
}

const connectivity = ({ isConnected, type }: NetworkState): Connectivity => ({
  isConnected: isConnected === true,
  type: String(type ?? 'unknown').toLowerCase(),
})

export const network: Network = {
  watch(listener) {
    const subscription = addNetworkStateListener(state => listener(connectivity(state)))
    // The system's listener only reports changes.
    const asked = getNetworkStateAsync().then(state => listener(connectivity(state)))
    background(asked, 'asking how the phone is connected')
    return () => subscription.remove()
  },
}
