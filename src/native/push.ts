import {
  Linking,
  NativeModules,
  // biome-ignore lint/correctness/useReactNativePlatformComponents: only Android's road below calls it.
  PermissionsAndroid,
} from 'react-native'
import { background } from '../core/background'
import { onHostEvent } from './host/hostEvents'
import { isAndroid, systemVersion } from './platform'

/** What a notification carries; Android's vendor wraps it in JSON text. */
export interface PushPayload {
  /** Where notifications of this phone go; empty while the vendor has no answer. */
  token?: string
  /** "clicked" for a tap. */
  action?: string
  jump_url?: string
  extra?: string
  /** 1 for a message inside the app. */
  nim?: number | string
  [field: string]: unknown
}

export type PushAction = 'ACTION_UPDATE_TOKEN' | 'ACTION_APP_REMOTE_PUSH'
export type PushHandler = (action: PushAction, payload?: PushPayload) => void

/** "granted", "denied", "blocked" or "never_ask_again"; a system may know more. */
export type PushPermission = string

/** Notifications from outside, as the host's vendor delivers them. */
export interface PushHost {
  /** From now on this handler hears everything, and no earlier one does. */
  register(handler: PushHandler): void
  /** Makes the vendor tell the phone's token again. */
  onNotifyLoginChange(): Promise<unknown> | undefined
  /** False: only the phone's settings know whether notifications are allowed, and "granted" is a guess. */
  readonly tellsPermission: boolean
  checkPermission(): Promise<PushPermission>
  /** Shows the system's question where the system still asks it. */
  requestPermission(): Promise<PushPermission>
  /** The system's page where people allow notifications. */
  openSettings(): void
}

const vendor = NativeModules.PushManager
/** React Native's own, which the iOS host links for its permission alone. */
const system = NativeModules.PushNotificationManager

/** Before this version Android asks nobody; there is a switch in its settings, of which the host knows. */
const hasQuestion = !isAndroid || systemVersion >= 33
const POST_NOTIFICATIONS = 'android.permission.POST_NOTIFICATIONS' as never

/** "denied" is also who hasn't been asked yet. */
const stateOf = ({ authorizationStatus }: { authorizationStatus: number }): PushPermission =>
  ['denied', 'blocked'][authorizationStatus] ?? 'granted'

let forget = () => {}

export const push: PushHost = {
  register(handler) {
    forget()
    if (!vendor) return
    const listen = (action: PushAction) =>
      onHostEvent<PushPayload | undefined>(vendor, vendor[action] ?? action, payload =>
        handler(action, payload),
      )
    const stops = [listen('ACTION_UPDATE_TOKEN'), listen('ACTION_APP_REMOTE_PUSH')]
    forget = () => {
      for (const stop of stops) stop()
    }
    vendor.register({ tpush: 2, hpush: 1 })
  },
  onNotifyLoginChange: () => vendor?.onNotifyLoginChange?.(),
  tellsPermission: hasQuestion || vendor?.areNotificationsEnabled !== undefined,
  async checkPermission() {
    if (!hasQuestion) return (await vendor?.areNotificationsEnabled?.()) === false ? 'denied' : 'granted'
    if (isAndroid) return (await PermissionsAndroid.check(POST_NOTIFICATIONS)) ? 'granted' : 'denied'
    return new Promise(answer => system.checkPermissions((state: never) => answer(stateOf(state))))
  },
  async requestPermission() {
    if (isAndroid) return hasQuestion ? PermissionsAndroid.request(POST_NOTIFICATIONS) : 'never_ask_again'
    return stateOf(await system.requestPermissions({ alert: true, sound: true, badge: true }))
  },
  openSettings() {
    if (isAndroid) vendor?.goSettingPushPermission?.()
    else background(Linking.openSettings(), 'opening the settings')
  },
}
