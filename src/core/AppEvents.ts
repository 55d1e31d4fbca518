import { Emitter } from './Emitter'
import type { Id } from './ids'

/**
 * App-wide events, with what travels with them: the only way in which parts of the app that hold no reference to one
 * another speak. Nothing is queued: who listens later does not hear it.
 */
export type AppEventPayloads = {
  login_success: []
  logout_success: []
  /** The server refuses the session. */
  need_login: []
  /** The server ended the session, not the user; it comes after the logout. */
  session_expired: []
  /** Somebody has signed out, or another one has taken over: nothing that they wrote may be seen any more. */
  person_left: []
  USER_INFO_UPDATED: []
  TIMEZONE_CHANGED: [{ timezone: string }]
  REALNAME_CERTIFIED: []
  SEXUAL_ORIENTATION_SELECTED: [{ audienceGender: Id }]

  APP_STATE_CHANGE: [state: string]
  COMMON_NET_FIRSTCONNECTED: []
  ROUTER_OPEN_APP_PARAMS: [Record<string, unknown>]
  NOTIFYCATION_DISMISS_MODAL: [payload?: unknown]
  /** A script update on its way. */
  OriginCodePushSyncStatusChanged: [{ status: string }]

  ROLE_UNLOCK_SUCCESS: [{ roleId: Id }]
  ROLE_BIND_STATE_CHANGED: [roleId: Id]
  START_CHAT_WITH_ROLE: [{ roleId: Id; characterName?: string; activated: boolean }]
  ChatPhotoUnlocked: [{ photoId?: Id; hdUrl?: string } | undefined]
  MOMENT_SETTING_CHANGED: []
  MOMENT_PUSH_SETTINGS_CHANGED: [settings?: unknown]
  MOMENT_DELETED: [{ roleId: Id; libraryId: Id; momentType: number }]
  /** A purchase in the phone's shop was credited, perhaps long after it was made. Whose it was, if that is known. */
  DIAMONDS_CREDITED: [userId?: string]
  PROP_BUY_SUCCESS: []
  DYNAMIC_LIFE_PROP_BUY_SUCCESS: []

  /** A badge was handed a network over Bluetooth, and may have said what keeps it out of there. */
  NETWORK_CONNECT: [obstacle?: 'password' | 'missing']
  TOLVI_NAME_CHANGED: []
  EVENT_TOLVI_SEL_CHANGED: [device?: unknown]
  EVENT_TOLVI_BIND: [device?: unknown]
  EVENT_TOLVI_UNBIND: [device?: unknown]
}

export const appEvents = new Emitter<AppEventPayloads>()
