import { DeviceEventEmitter, NativeModules } from 'react-native'
import { isIOS } from '../platform'
import { onHostEvent } from './hostEvents'

/** A message that the host app sends by itself. Newer hosts may send other types. */
export interface HostMessage {
  event_type?: string
}

/** Calls `listener` for every message of the host. Returns the function that removes it. */
export function onHostMessage(listener: (message: HostMessage | undefined) => void): () => void {
  const { SendMsgToRN } = NativeModules
  return isIOS && !SendMsgToRN ? () => {} : onHostEvent(SendMsgToRN, 'NativeMessage', listener)
}

/** Calls `run` for every link that the host app wants to open. Returns the function that ends this. */
export function onHostLink(run: (link: string) => void): () => void {
  const subscription = DeviceEventEmitter.addListener('ROUTER_RUN_URI', (event?: { uri?: string }) =>
    run(event?.uri ?? ''),
  )
  return () => subscription.remove()
}
