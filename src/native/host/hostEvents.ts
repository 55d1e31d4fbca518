import { NativeEventEmitter } from 'react-native'
import { isIOS } from '../platform'

/** Hears an event of a host module. Returns the function that stops listening. */
export function onHostEvent<Payload>(
  module: object | undefined,
  name: string,
  listener: (payload: Payload) => void,
): () => void {
  // An Android's module may be silent until somebody is counted as listening. Not all of them count.
  const doesCount = (module as { addListener?: unknown } | null | undefined)?.addListener !== undefined
  const source = new NativeEventEmitter((isIOS || doesCount ? module : undefined) as never)
  const subscription = source.addListener(name, listener as never)
  return () => subscription.remove()
}
