import type { SegmentPlayStrategy, VideoSegment } from '../../components/segments/VideoSegment'
import type { Id } from '../../core/ids'
import { parseJson } from '../../core/parseJson'
import { withoutNulls } from '../../core/withoutNulls'
import type { WsButtonType } from './ChatConstants'

// The chat socket's protocol. Records keep the server's field names, so that one search finds a field from the
// wire to the screen. A text frame is one JSON object; a binary frame is one Opus packet.

/** A role of the home screen, as the server sends it. */
export interface HomeRole {
  roleId: Id
  characterNo?: string
  characterName?: string
  /** 1 active, 2 expired. */
  roleStatus?: number
  avatarImageUrl?: string
  appImageUrl?: string
  characterTransparentImageUrl?: string
  visualClothingUrl?: string
  /** The relationship with the user: points in the current level, and the number of points of that level. */
  likingDegree?: {
    likingDegreeValue?: number | string
    maxLikingDegree?: number | string
    currentLevel?: number | string
  }
  gender?: string | number
  privateStatus?: number
}

export const isExpired = (role: Pick<HomeRole, 'roleStatus'> | undefined) => Number(role?.roleStatus) === 2

export interface Animation {
  /** Address of the clip. */
  anim?: string
  animMD5?: string
  tags?: { specialCalmFlag?: boolean | number | string }
}

export interface AnimationGroup {
  /** Key of the group, as "emoji" frames name it. */
  emoji?: string
  animations?: Animation[]
}

export interface CgDetail {
  anim?: string
  animMD5?: string
  /** 2, "2", "image" or "img" is a picture, anything else a video. */
  animType?: number | string
  videos?: VideoSegment[]
  playStrategy?: SegmentPlayStrategy
}

/** The role's scene. Pushed scenes have a receipt; those without one answer a request. */
export interface Storyboard {
  type?: 'storyboard'
  sceneReceipt?: string
  sceneCheckId?: string
  sceneUserId?: Id
  roleList?: HomeRole[]
  data?: {
    roleId?: Id
    /** Id of the outfit that the role wears. */
    cloth?: Id
    uniId?: string
    scheduleId?: string
    shortDesc?: string
    endTime?: number
    description?: string
    backgroundDetail?: { background?: string; backgroundMD5?: string }
    /** Only the first cut-scene is used. */
    cgDetails?: CgDetail[]
    dialog?: { defaultAnimation?: string; animationGroups?: AnimationGroup[] }
  }
}

export const TEXT_STATES = [
  'processing',
  'unavailable',
  'started',
  'succeeded',
  'missing',
  'denied',
  'failed',
  'rejected',
] as const
export type TextState = (typeof TEXT_STATES)[number]

export interface DeviceTextStatusFrame {
  type: 'device_text_status'
  client_message_id?: string
  client_attempt?: number
  state?: TextState
  /** With "succeeded": the saved answer. */
  text?: string
  session_id?: string
}

export interface TtsFrame {
  type: 'tts'
  state?: 'start' | 'sentence_start' | 'sentence_end' | 'stop'
  chainId?: Id
  chain_id?: Id
  session_id?: string
  sampleRate?: number | string
  /** "text" is spoken, "action" is described; anything else has no subtitle. */
  audioTextType?: string
  text?: string
  bracketAudio?: boolean
}

/** Returns the text for the subtitle: what the role says or does. */
export const subtitleOf = ({ audioTextType, text }: TtsFrame) =>
  audioTextType === 'text' || audioTextType === 'action' ? (text ?? '') : ''

export interface ReplyFrame {
  type: 'reply'
  state?: string
  chainId?: Id
  chain_id?: Id
  session_id?: string
}

export interface ReadyNewFrame {
  type: 'ready_new'
  sceneCheck?: number
  sceneCheckId?: string
  scenePush?: number
  roleList?: HomeRole[]
  sceneUserId?: Id
  /** An object, or the JSON text of one. */
  roleInfo?: { activateRoleId?: Id } | string
  remainDialogCount?: number
  remainDialogCountText?: string
  scheduleOverviewSwitch?: string
}

export interface SceneCheckedFrame {
  type: 'scene_checked'
  sceneCheckId?: string
  sceneUserId?: Id
  sceneReceipt?: string
  data?: { roleId?: Id }
}

export interface IotFrame {
  type: 'iot'
  /** Only the first command is carried out. */
  commands?: { method?: string; parameters?: Record<string, unknown> }[]
}

type StoryboardFrame = Storyboard & { type: 'storyboard' }

export type IncomingFrame =
  | { type: 'hello'; session_id?: string }
  | { type: 'stt'; text?: string }
  | { type: 'emoji'; emoji?: string }
  | DeviceTextStatusFrame
  | TtsFrame
  | ReplyFrame
  | ReadyNewFrame
  | SceneCheckedFrame
  | StoryboardFrame
  | IotFrame

/** A record instead of a set: a missing type doesn't compile. */
const INCOMING: Record<IncomingFrame['type'], true> = {
  hello: true,
  stt: true,
  emoji: true,
  device_text_status: true,
  tts: true,
  reply: true,
  ready_new: true,
  scene_checked: true,
  storyboard: true,
  iot: true,
}

/** Parses a text frame. Returns undefined for an unknown type, so that a newer server doesn't break an older app. */
export function readFrame(text: string): IncomingFrame | undefined {
  const frame = parseJson(text)
  if (typeof frame !== 'object' || frame === null || !('type' in frame)) return
  return Object.hasOwn(INCOMING, String(frame.type)) ? (withoutNulls(frame) as IncomingFrame) : undefined
}

/** Frames from the phone, with their fields in the order that the server expects. */
export type OutgoingFrame =
  | {
      type: 'iot'
      session_id: string
      update: true
      states: [{ name: 'Control'; state: Record<string, never> }]
    }
  | DeviceInfoFrame
  | { type: 'hello'; version: 1; transport: 'websocket'; audio_params: object; session_id: string }
  | {
      type: 'ready_new'
      session_id: string
      scenePush: 1
      sceneCheck: 1
      sceneCheckId: string
      sceneReceipt: string | null
      guest: boolean
    }
  | { type: 'ping' | 'wait_callback'; session_id: string }
  | {
      session_id: string
      type: 'listen'
      state: 'start' | 'stop'
      button_type?: WsButtonType
      chat_model_id?: string
    }
  | {
      type: 'device_text'
      text: string
      session_id: string
      client_message_id: string
      client_attempt: number
    }
  | {
      type: 'device_text_retry'
      text: string
      client_message_id: string
      client_attempt: number
      session_id: string
      status_only: boolean
      replay_audio?: true
      button_type: WsButtonType
      chat_model_id?: string
    }
  | { type: 'device_image_text'; text: string; image_text: string; images: [{ key: string }] }
  | {
      type: 'storyboard'
      session_id: string
      extra_map: { reason: 'video'; roleId: string; guest: boolean }
    }
  | { type: 'material_callback'; session_id: string; uniId: string; scheduleId: string }
  | { type: 'scene_applied'; receipt: string; session_id: string }
  | { type: 'abort'; reason: 'button_long_press'; session_id: string }
  | { session_id: string; type: 'command_callback'; uuid: string }

/** The only frame without a type: it presents the phone as a badge. */
interface DeviceInfoFrame {
  sysMajorVersion: 3
  version: 2
  language: string
  mac_address: string
  uuid: string
  chip_model_name: 'ESP32-P4'
  uptime: 12345000
  network: 1
  application: { name: 'badge'; version: '1.3.1' }
}
