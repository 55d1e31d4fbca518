import { MINUTE, SECOND } from '../../core/time'

/** Commands that the server sends to the phone as a badge. */
export const WsCommandMethod = {
  RoleBind: 'RoleBind',
  BadgeBind: 'BadgeBind',
  Unbind: 'Unbind',
  DeviceToast: 'DeviceToast',
  Bind: 'Bind',
  ScheduleOverviewSwitchUpdate: 'ScheduleOverviewSwitchUpdate',
  ChatPhotoPush: 'ChatPhotoPush',
} as const

/** The badge's button that a message stands for. While touching the role, "Function" speaks as the narrator. */
export const WsButtonType = { Function: 1, Conversation: 2 } as const
export type WsButtonType = (typeof WsButtonType)[keyof typeof WsButtonType]

export const ChatStatus = {
  INITIALIZING: 'initializing',
  NO_ROLE: 'noRole',
  SWITCHING: 'switching',
  ROLE_EXPIRED: 'roleExpired',
  CHATTING: 'chatting',
} as const
export type ChatStatus = (typeof ChatStatus)[keyof typeof ChatStatus]

/** What is open below the input field. */
export const ChatInputBarMode = {
  TEXT_INPUT: 'textInput',
  CLOTHING_PANEL: 'clothingPannel',
  ALBUM_PANEL: 'albumPanel',
  REPLY_SUGGESTION_PANEL: 'replySuggestionPanel',
  MODEL_PANEL: 'modelPanel',
} as const
export type ChatInputBarMode = (typeof ChatInputBarMode)[keyof typeof ChatInputBarMode]

/** Format of the microphone's stream, sent with the phone's "hello". */
export const DEFAULT_AUDIO_PARAMS = {
  format: 'opus',
  sample_rate: 16000,
  channels: 1,
  frame_duration: 60,
} as const

/** How long the role may think about a message or recognised speech. */
export const ANSWER_TIMEOUT_MS = 30 * SECOND
/** Milliseconds per character of the subtitle; less if the sentence's voice ends earlier. */
export const SUBTITLE_STEP_MS = 80
export const STORYBOARD_POLL_INTERVAL_MS = MINUTE
export const WS_RECONNECT_DELAY_MS = 2 * SECOND
export const GLOBAL_COLD_START_TIMEOUT_MS = 50 * SECOND
export const ROLE_INIT_PROGRESS_TO_95_MS = 5 * SECOND
export const ROLE_INIT_COMPLETE_PROGRESS_MS = 200
export const ROLE_INIT_COMPLETION_HOLD_MS = 620
/** Number of recently played idle clips that aren't chosen again. */
export const RECENT_PLAYED_ANIM_LIMIT = 2
/** Time after the last message until the cut-scene may be shown again. */
export const CG_SHOW_AFTER_CALM_MS = MINUTE
/** A tap on another role blocks further ones for this long, unless its scene appears earlier. */
export const ROLE_SWITCH_COOLDOWN_MS = 10 * SECOND
/** Folder of downloaded chat media and cached scenes, inside the caches directory. */
export const CHAT_ASSET_FOLDER = 'chat_assets'
