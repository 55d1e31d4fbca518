import { DeviceEventEmitter, NativeEventEmitter } from 'react-native'
import { isIOS } from '../platform'

/** Hears an event of a host module; Android sends all of them on one channel. Returns the function that stops listening. */
export function onHostEvent<Payload>(
  module: object,
  name: string,
  listener: (payload: Payload) => void,
): () => void {
  const source = isIOS ? new NativeEventEmitter(module as never) : DeviceEventEmitter
  const subscription = (source as NativeEventEmitter).addListener(name, listener as never)
  return () => subscription.remove()
}
