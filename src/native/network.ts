import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network'
import { appEvents } from '../core/AppEvents'
import { background } from '../core/background'
import { Emitter } from '../core/Emitter'

export interface Connectivity {
  isConnected: boolean
  /** "wifi", "cellular", "none" and others. */
  type: string
}

export interface Network {
  /**
   * Calls `listener` with the current state, at once if it is known, and on every change. Returns the function that
   * removes it.
   */
  watch(listener: (state: Connectivity) => void): () => void
}

const changes = new Emitter<{ changed: [Connectivity] }>()
let isListening = false
/** Undefined until the system has told it. */
let known: Connectivity | undefined

function hear({ isConnected, type }: NetworkState) {
  const state = { isConnected: isConnected === true, type: String(type ?? 'unknown').toLowerCase() }
  // Android also reports each change of the signal's strength.
  if (known?.isConnected === state.isConnected && known.type === state.type) return
  known = state
  changes.emit('changed', state)
}

async function ask() {
  const before = known
  const state = await getNetworkStateAsync()
  // A change that was reported meanwhile is newer than this answer.
  if (known === before) hear(state)
}

/** One subscription serves all listeners: every request in flight is one. */
function listen() {
  isListening = true
  const asking = () => background(ask(), 'asking how the phone is connected')
  addNetworkStateListener(hear)
  // The system's listener only reports changes, and may miss some while the app sleeps.
  appEvents.on('APP_STATE_CHANGE', state => state === 'active' && asking())
  asking()
}

export const network: Network = {
  watch(listener) {
    if (!isListening) listen()
    if (known) listener(known)
    return changes.on('changed', listener)
  },
}
