import { DeviceEventEmitter, NativeModules } from 'react-native'
import { isIOS } from '../platform'
import { onHostEvent } from './hostEvents'

/**
 * LOCK_LEFT turns the screen to landscape, LOCK_PORTAL lets it follow the phone again. The others tell that a page of the
 * host's own has appeared or disappeared.
 */
export type HostMessageType =
  'LOCK_LEFT' | 'LOCK_PORTAL' | 'ACTION_SESSION_PAGE_DIDAPPEAR' | 'ACTION_SESSION_PAGE_DIDDISAPPEAR'

/** A message that the host app sends by itself. Other types are ignored. */
export interface HostMessage {
  event_type?: HostMessageType
}

/** Calls `listener` for every message of the host. Returns the function that removes it. */
export function onHostMessage(listener: (message: HostMessage | undefined) => void): () => void {
  const { SendMsgToRN } = NativeModules
  return isIOS && !SendMsgToRN ? () => {} : onHostEvent(SendMsgToRN, 'NativeMessage', listener)
}

/**
 * Calls `run` for every link that the host app itself wants to open; links from outside arrive by React Native's
 * `Linking`. On iOS the module drops the event until `onHostMessage` has been called, because this function doesn't
 * register with it. Returns the function that ends this.
 */
export function onHostLink(run: (link: string) => void): () => void {
  const subscription = DeviceEventEmitter.addListener('ROUTER_RUN_URI', (event?: { uri?: string }) =>
    run(event?.uri ?? ''),
  )
  return () => subscription.remove()
}
