import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network'
import { appEvents } from '../core/AppEvents'
import { background } from '../core/background'
import { Emitter } from '../core/Emitter'
import { LatestTask } from '../core/LatestTask'
import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'
import { withTimeout } from '../core/withTimeout'

export interface Connectivity {
  isConnected: boolean
  /** "wifi", "cellular", "none" and others. */
  type: string
}

export interface Network {
  /**
   * Calls `listener` with the current state, at once if it is known, and on every change. A phone that changes from
   * Wi-Fi to mobile data counts as offline for a moment. Returns the function that removes the listener.
   */
  watch(listener: (state: Connectivity) => void): () => void
}

/** iPhones that don't know their state answer "offline" after five seconds. */
const MAX_WAIT = 4 * SECOND

const changes = new Emitter<{ changed: [Connectivity] }>()
const question = new LatestTask()
const gap = new Scope()
let isListening = false
/** Undefined until the system has told it. */
let known: Connectivity | undefined

function tell(state: Connectivity) {
  known = state
  changes.emit('changed', state)
}

/** `isAnswer`: the state may have changed long ago, while the app slept. */
function hear({ isConnected, type }: NetworkState, isAnswer = false) {
  // A report is newer than the answer to an open question, even if it repeats the last one.
  question.cancel()
  gap.clear()
  const state = { isConnected: isConnected === true, type: String(type ?? 'unknown').toLowerCase() }
  // Android also reports each change of the signal's strength.
  if (known?.isConnected === state.isConnected && known.type === state.type) return
  if (!isAnswer && known?.type === 'wifi' && state.type === 'cellular') {
    // Nothing sent over Wi-Fi gets a response any more. Its requests fail before new ones begin.
    tell({ isConnected: false, type: 'none' })
    gap.after(0, () => tell(state))
  } else tell(state)
}

const ask = () =>
  question.run(
    () => withTimeout(getNetworkStateAsync(), MAX_WAIT, () => new Error('the system is silent')),
    state => hear(state, true),
  )

/** One subscription serves all listeners: every request in flight is one. */
function listen() {
  isListening = true
  const asking = () => background(ask(), 'asking how the phone is connected')
  addNetworkStateListener(state => hear(state))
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
