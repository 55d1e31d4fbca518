import { DEFAULT_AUDIO_PARAMS, WsButtonType } from '../../src/page/chat/ChatConstants'
import type { OutgoingFrame } from '../../src/page/chat/frames'

/** The phone's frame of this type. */
export type Frame<Type extends string> = Extract<OutgoingFrame, { type: Type }>
type FrameType = Frame<string>['type'] | 'device_info'

type Check = (value: unknown) => boolean

const text: Check = value => typeof value === 'string'
const words: Check = value => typeof value === 'string' && value.trim() !== ''
const flag: Check = value => typeof value === 'boolean'
const textOrNull: Check = value => value === null || text(value)
const is =
  (...allowed: unknown[]): Check =>
  value =>
    allowed.some(one => JSON.stringify(one) === JSON.stringify(value))
const optional = (check: Check): Check =>
  Object.assign((value: unknown) => check(value), { isOptional: true })
const uuid: Check = value =>
  text(value) && /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/i.test(value as string)
const count: Check = value => Number.isInteger(value) && (value as number) > 0
const button = is(...Object.values(WsButtonType))
const record =
  (fields: Record<string, Check>): Check =>
  value =>
    typeof value === 'object' && value !== null && !fieldFault(value as Record<string, unknown>, fields)

/** All frames that a phone may send, with a check for each field. */
const FRAMES: Record<FrameType, Record<string, Check>> = {
  iot: { session_id: text, update: is(true), states: is([{ name: 'Control', state: {} }]) },
  device_info: {
    sysMajorVersion: is(3),
    version: is(2),
    language: text,
    mac_address: text,
    uuid: text,
    chip_model_name: is('ESP32-P4'),
    uptime: is(12345000),
    network: is(1),
    application: is({ name: 'badge', version: '1.3.1' }),
  },
  hello: {
    version: is(1),
    transport: is('websocket'),
    audio_params: is(DEFAULT_AUDIO_PARAMS),
    session_id: text,
  },
  ready_new: {
    session_id: text,
    scenePush: is(1),
    sceneCheck: is(1),
    sceneCheckId: value => text(value) && /^\d+-[\da-z]*$/.test(value as string),
    sceneReceipt: textOrNull,
    guest: flag,
  },
  ping: { session_id: text },
  listen: {
    session_id: text,
    state: is('start', 'stop'),
    button_type: optional(button),
    chat_model_id: optional(words),
  },
  device_text: { text: words, session_id: text, client_message_id: uuid, client_attempt: count },
  device_text_retry: {
    text: words,
    client_message_id: uuid,
    client_attempt: count,
    session_id: text,
    status_only: flag,
    replay_audio: optional(is(true)),
    button_type: button,
    chat_model_id: optional(words),
  },
  device_image_text: {
    text: value => text(value) && (value as string).length <= 2000,
    image_text: words,
    images: value => Array.isArray(value) && value.length === 1 && record({ key: words })(value[0]),
  },
  wait_callback: { session_id: text },
  storyboard: {
    session_id: text,
    extra_map: record({ reason: is('video'), roleId: text, guest: flag }),
  },
  material_callback: { session_id: text, uniId: text, scheduleId: text },
  scene_applied: { receipt: words, session_id: text },
  abort: { reason: is('button_long_press'), session_id: text },
  command_callback: { session_id: text, uuid: words },
}

function fieldFault(frame: Record<string, unknown>, fields: Record<string, Check>): string | undefined {
  for (const [name, check] of Object.entries(fields)) {
    if (!(name in frame)) {
      if ('isOptional' in check) continue
      return `${name} is missing`
    }
    if (!check(frame[name])) return `${name} is not as it must be`
  }
  const unknown = Object.keys(frame).find(name => name !== 'type' && !(name in fields))
  return unknown && `${unknown} does not belong there`
}

/** Returns what is wrong with a frame, for the log; undefined if it is valid. */
export function frameFault(given: object): string | undefined {
  const frame = given as Record<string, unknown>
  // Only the frame with the phone's own data has no type.
  const type = 'type' in frame ? frame.type : 'device_info'
  const fields =
    typeof type === 'string' && Object.hasOwn(FRAMES, type) ? FRAMES[type as FrameType] : undefined
  if (!fields) return 'no such type'
  if (frame.type === 'listen' && (frame.state === 'start') !== 'button_type' in frame)
    return 'button_type belongs to state "start"'
  return fieldFault(frame, fields)
}
