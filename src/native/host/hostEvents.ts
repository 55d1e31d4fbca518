import { NativeEventEmitter } from 'react-native'
import { isIOS } from '../platform'

/**
 * Calls `listener` for an event of a host module; without a payload it gets an empty object. Returns the function that
 * removes it.
 */
export function onHostEvent<Payload>(
  module: object | undefined,
  name: string,
  listener: (payload: Payload) => void,
): () => void {
  // Some Android modules send no events until their `addListener` was called; others don't have that function.
  const doesCount = (module as { addListener?: unknown } | null | undefined)?.addListener !== undefined
  const source = new NativeEventEmitter((isIOS || doesCount ? module : undefined) as never)
  // Phones pass null if the host sends nothing along.
  const subscription = source.addListener(name, ((payload: Payload | null) =>
    listener(payload ?? ({} as Payload))) as never)
  return () => subscription.remove()
}
