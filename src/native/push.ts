import {
  Linking,
  NativeModules,
  // biome-ignore lint/correctness/useReactNativePlatformComponents: only the Android branch below uses it.
  PermissionsAndroid,
} from 'react-native'
import { background } from '../core/background'
import { onHostEvent } from './host/hostEvents'
import { tooOld } from './host/tooOld'
import { isAndroid, systemVersion } from './platform'

/** Payload of both events. */
export interface PushPayload {
  /** The push vendor's token for this phone, on iOS, too; empty until the vendor has answered. */
  token?: string
  /** "clicked" if the user tapped the notification. */
  action?: string
  /** The link to open, on iOS. */
  jump_url?: string
  /** On Android: JSON text of an object with `jump_url`. */
  extra?: string
  /** 1 for a message inside the app. */
  nim?: number | string
  [field: string]: unknown
}

export type PushAction = 'ACTION_UPDATE_TOKEN' | 'ACTION_APP_REMOTE_PUSH'
export type PushHandler = (action: PushAction, payload?: PushPayload) => void

/** "granted", "denied", "blocked" or "never_ask_again"; systems may have other values. */
export type PushPermission = string

/** Push notifications, as the host's vendor delivers them. */
export interface PushHost {
  /** Replaces the previous handler. */
  register(handler: PushHandler): void
  /** Makes the vendor send the phone's token again. */
  onNotifyLoginChange(): Promise<unknown> | undefined
  /** False if only the phone's settings know whether notifications are allowed: "granted" is then a guess. */
  readonly tellsPermission: boolean
  checkPermission(): Promise<PushPermission>
  /** Shows the system's permission dialog, unless the system no longer asks. */
  requestPermission(): Promise<PushPermission>
  /** Opens the system's settings for notifications. */
  openSettings(): void
}

const vendor = NativeModules.PushManager
/** React Native's own module, which the iOS host contains only for the permission. */
const system = NativeModules.PushNotificationManager

/**
 * Android before version 13 has no permission dialog for notifications. Its settings have a switch, which the host can
 * read.
 */
const hasQuestion = !isAndroid || systemVersion >= 33
const POST_NOTIFICATIONS = 'android.permission.POST_NOTIFICATIONS' as never

/** "denied" may also mean that the user hasn't been asked yet. */
const stateOf = ({ authorizationStatus }: { authorizationStatus: number }): PushPermission =>
  ['denied', 'blocked'][authorizationStatus] ?? 'granted'

let forget = () => {}

export const push: PushHost = {
  register(handler) {
    forget()
    if (!vendor) return
    const listen = (action: PushAction) =>
      onHostEvent<PushPayload>(vendor, vendor[action] ?? action, payload => handler(action, payload))
    const stops = [listen('ACTION_UPDATE_TOKEN'), listen('ACTION_APP_REMOTE_PUSH')]
    forget = () => {
      for (const stop of stops) stop()
    }
    // Existing hosts expect these options.
    vendor.register({ tpush: 2, hpush: 1 })
  },
  onNotifyLoginChange: () => vendor?.onNotifyLoginChange?.(),
  tellsPermission: hasQuestion || vendor?.areNotificationsEnabled !== undefined,
  async checkPermission() {
    if (!hasQuestion) return (await vendor?.areNotificationsEnabled?.()) === false ? 'denied' : 'granted'
    if (isAndroid) return (await PermissionsAndroid.check(POST_NOTIFICATIONS)) ? 'granted' : 'denied'
    if (!system) return tooOld()
    return new Promise(answer => system.checkPermissions((state: never) => answer(stateOf(state))))
  },
  async requestPermission() {
    if (isAndroid) return hasQuestion ? PermissionsAndroid.request(POST_NOTIFICATIONS) : 'never_ask_again'
    if (!system) return tooOld()
    return stateOf(await system.requestPermissions({ alert: true, sound: true, badge: true }))
  },
  openSettings() {
    if (isAndroid) vendor?.goSettingPushPermission?.()
    else background(Linking.openSettings(), 'opening the settings')
  },
}
