import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake'

const reasons = new Set<object>()
let lastCall = Promise.resolve()

/** One call at a time: iOS could carry them out in another order. */
const tell = (change: typeof deactivateKeepAwake) => {
  // Rejects if Android has no window for the app just now.
  lastCall = lastCall.then(() => change()).catch(() => {})
}

/** Keeps the phone from locking itself, until the returned function is called. */
export function keepAwake(): () => void {
  const reason = {}
  reasons.add(reason)
  if (reasons.size === 1) tell(activateKeepAwakeAsync)
  return () => {
    if (reasons.delete(reason) && !reasons.size) tell(deactivateKeepAwake)
  }
}
