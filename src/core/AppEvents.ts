import { Emitter } from './Emitter'

/**
 * The names of app-wide events: the only way in which parts of the app that hold no reference to one another
 * speak. Nothing is queued: who listens later does not hear it.
 */
export const AppEvents = {
  LOGIN: 'login_success',
  LOGOUT: 'logout_success',
  NEED_LOGIN: 'need_login',
  /** The server ended the session, not the user; it comes after the logout. */
  SESSION_EXPIRED: 'session_expired',
  USER_INFO_UPDATED: 'USER_INFO_UPDATED',
  AGREE_PRIVACY: 'AGREE_PRIVACY',
  FINISH_LOGIN_PROGRESS: 'FINISH_LOGIN_PROGRESS',
  ROUTER_RUN_URI: 'ROUTER_RUN_URI',
  ROUTER_OPEN_APP_PARAMS: 'ROUTER_OPEN_APP_PARAMS',
  OriginCodePushSyncStatusChanged: 'OriginCodePushSyncStatusChanged',
  OriginCodePushSyncInstall: 'OriginCodePushSyncInstall',
  LOCATION_PERMISSION_RESULT: 'LOCATION_PERMISSION_RESULT',
  LOCATION_PERMISSION_ANDROID_RESULT: 'LOCATION_PERMISSION_ANDROID_RESULT',
  REFRESH_INDEX_INFO: 'REFRESH_INDEX_INFO',
  REALNAME_CERTIFIED: 'REALNAME_CERTIFIED',
  SEXUAL_ORIENTATION_SELECTED: 'SEXUAL_ORIENTATION_SELECTED',
  COMMON_NET_FIRSTCONNECTED: 'COMMON_NET_FIRSTCONNECTED',
  WS_LOG_UPDATE_NOTI: 'WS_LOG_UPDATE_NOTI',
  RESET_BINDING_FLOW: 'RESET_BINDING_FLOW',
  ADD_DEVICE_SUCCESS: 'ADD_DEVICE_SUCCESS',
  REFRESH_DEVICE_MANAGER: 'REFRESH_DEVICE_MANAGER',
  CHANGE_HOME_NAVIGATION_NAME: 'CHANGE_HOME_NAVIGATION_NAME',
  UPDATE_FRIEND_INFO: 'UPDATE_FRIEND_INFO',
  NETWORK_CONNECT: 'NETWORK_CONNECT',
  LANGUAGE_REFRESH: 'LANGUAGE_REFRESH',
  ROLE_UNLOCK_SUCCESS: 'ROLE_UNLOCK_SUCCESS',
  ROLE_BIND_STATE_CHANGED: 'ROLE_BIND_STATE_CHANGED',
  START_CHAT_WITH_ROLE: 'START_CHAT_WITH_ROLE',
  MOMENT_SETTING_CHANGED: 'MOMENT_SETTING_CHANGED',
  MOMENT_DELETED: 'MOMENT_DELETED',
  PROP_BUY_SUCCESS: 'PROP_BUY_SUCCESS',
  DYNAMIC_LIFE_PROP_BUY_SUCCESS: 'DYNAMIC_LIFE_PROP_BUY_SUCCESS',
  TOLVI_NAME_CHANGED: 'TOLVI_NAME_CHANGED',
  TIMEZONE_CHANGED: 'TIMEZONE_CHANGED',
  APP_STATE_CHANGE: 'APP_STATE_CHANGE',
} as const

type Id = string | number

/** What travels with an event. An event that is not listed here carries nothing. */
interface Payloads {
  session_expired: [{ userId: string }]
  ROUTER_RUN_URI: [{ uri: string }]
  ROUTER_OPEN_APP_PARAMS: [Record<string, unknown>]
  OriginCodePushSyncStatusChanged: [{ status: number }]
  OriginCodePushSyncInstall: [{ status: number }]
  SEXUAL_ORIENTATION_SELECTED: [{ audienceGender: Id }]
  ROLE_UNLOCK_SUCCESS: [{ roleId: Id }]
  ROLE_BIND_STATE_CHANGED: [roleId: Id]
  START_CHAT_WITH_ROLE: [{ roleId: Id; characterName?: string; activated: boolean }]
  MOMENT_DELETED: [{ roleId: Id; libraryId: Id; momentType: string }]
  TIMEZONE_CHANGED: [{ timezone: string }]
  APP_STATE_CHANGE: [state: string]
  // Names that their owners define next to their own code.
  EVENT_TOLVI_SEL_CHANGED: [device?: unknown]
  EVENT_TOLVI_BIND: [device?: unknown]
  EVENT_TOLVI_UNBIND: [device?: unknown]
  ChatPhotoUnlocked: [{ photoId?: Id; hdUrl?: string } | undefined]
  MOMENT_PUSH_SETTINGS_CHANGED: [settings?: unknown]
  NOTIFYCATION_DISMISS_MODAL: [payload?: unknown]
}

type Silent = Exclude<(typeof AppEvents)[keyof typeof AppEvents], keyof Payloads>

export type AppEventPayloads = Payloads & { [Name in Silent]: [] }

/** Carries them. */
export const appEvents = new Emitter<AppEventPayloads>()
