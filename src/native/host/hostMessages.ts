import { DeviceEventEmitter, NativeModules } from 'react-native'
import { isIOS } from '../platform'
import { onHostEvent } from './hostEvents'

/** What the host app tells the script without being asked; newer hosts may tell more. */
export interface HostMessage {
  event_type?: string
}

/** Returns the function that stops listening. */
export function onHostMessage(listener: (message: HostMessage | undefined) => void): () => void {
  const { SendMsgToRN } = NativeModules
  return isIOS && !SendMsgToRN ? () => {} : onHostEvent(SendMsgToRN, 'NativeMessage', listener)
}

/** Links that the host app wants to be run. Returns the function that stops listening. */
export function onHostLink(run: (link: string) => void): () => void {
  const subscription = DeviceEventEmitter.addListener('ROUTER_RUN_URI', (event?: { uri?: string }) =>
    run(event?.uri ?? ''),
  )
  return () => subscription.remove()
}
