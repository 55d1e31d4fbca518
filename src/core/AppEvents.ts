import { Emitter } from './Emitter'
import type { Id } from './ids'

/**
 * App-wide events and their payloads, for parts of the app that hold no reference to one another. Nothing is
 * queued: late listeners miss earlier events.
 */
export type AppEventPayloads = {
  login_success: []
  logout_success: []
  /** The server rejected the session. */
  need_login: []
  /** The server ended the session; follows the logout. */
  session_expired: []
  /** The user signed out or was replaced by another: clears everything they wrote from view. */
  clear_user_data: []
  USER_INFO_UPDATED: []
  TIMEZONE_CHANGED: [{ timezone: string }]
  REALNAME_CERTIFIED: []
  SEXUAL_ORIENTATION_SELECTED: [{ audienceGender: Id }]

  APP_STATE_CHANGE: [state: string]
  /** Somebody goes on with a form: a text field got the focus, or an answer is missing. */
  WRITING_BEGINS: []
  /** Somebody has asked for a screen's newest contents, most often by pulling it down. */
  REFRESHED: []
  COMMON_NET_FIRSTCONNECTED: []
  /** Something couldn't be written, because the phone's storage is full. */
  STORAGE_FULL: []
  ROUTER_OPEN_APP_PARAMS: [Record<string, unknown>]
  NOTIFYCATION_DISMISS_MODAL: [payload?: unknown]
  /** Progress of a script update. */
  OriginCodePushSyncStatusChanged: [{ status: string }]

  ROLE_UNLOCK_SUCCESS: [{ roleId: Id }]
  ROLE_DELETED: [{ characterNo: string }]
  ROLE_BIND_STATE_CHANGED: [roleId: Id]
  /** The role has forgotten the user: the server has deleted their history. */
  ROLE_RESET: [roleId: Id]
  START_CHAT_WITH_ROLE: [{ roleId: Id; characterName?: string; activated: boolean }]
  ChatPhotoUnlocked: [{ photoId?: Id; hdUrl?: string } | undefined]
  MOMENT_SETTING_CHANGED: []
  MOMENT_PUSH_SETTINGS_CHANGED: [settings?: unknown]
  MOMENT_DELETED: [{ roleId: Id; libraryId: Id; momentType: number }]
  /** A store purchase was credited, perhaps long after payment. `userId` is the buyer, if known. */
  DIAMONDS_CREDITED: [userId?: string]
  PROP_BUY_SUCCESS: []
  DYNAMIC_LIFE_PROP_BUY_SUCCESS: []

  /**
   * A badge received Wi-Fi credentials over Bluetooth. `obstacle` is why it couldn't join; `switchedOff`: nothing was
   * sent, since the phone's Bluetooth is off.
   */
  NETWORK_CONNECT: [obstacle?: 'password' | 'missing' | 'switchedOff']
  TOLVI_NAME_CHANGED: []
  EVENT_TOLVI_SEL_CHANGED: [device?: unknown]
  EVENT_TOLVI_BIND: [device?: unknown]
  EVENT_TOLVI_UNBIND: [device?: unknown]
}

export const appEvents = new Emitter<AppEventPayloads>()
