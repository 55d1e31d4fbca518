import { DeviceEventEmitter, NativeEventEmitter, NativeModules } from 'react-native'
import { isIOS } from './platform'

/** What the host app tells the script without being asked; newer hosts may tell more. */
export interface HostMessage {
  event_type?: string
}

/** Returns the function that stops listening. */
export function onHostMessage(listener: (message: HostMessage | undefined) => void): () => void {
  const { SendMsgToRN } = NativeModules
  if (isIOS && !SendMsgToRN) return () => {}
  const source = isIOS ? new NativeEventEmitter(SendMsgToRN) : DeviceEventEmitter
  const subscription = (source as NativeEventEmitter).addListener('NativeMessage', listener as never)
  return () => subscription.remove()
}
