import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake'
import { background } from '../core/background'

let count = 0

/** Keeps the phone from locking itself, until the returned function is called. */
export function keepAwake(): () => void {
  const name = `keepAwake ${++count}`
  // Rejects if Android has no window for the app just now.
  const begun = activateKeepAwakeAsync(name).catch(() => {})
  return () =>
    background(
      begun.then(() => deactivateKeepAwake(name)),
      'let the phone sleep',
    )
}
