import { uuid } from '../../../native/host/uuid'
import { WsButtonType } from '../ChatConstants'
import type { DeviceTextStatusFrame, OutgoingFrame } from '../frames'
import type { ReadyPhoto } from './PhotoTurn'
import type { SaidBy } from './reportChatSendDispatched'

/**
 * What the server has made of a message, as far as the phone knows.
 *
 * | value     | since                                 | a retry     | when the user goes on |
 * | --------- | ------------------------------------- | ----------- | --------------------- |
 * | unaware   | never sent, or "missing", "denied"    | says it     | back into the input   |
 * | unsure    | sent                                  | asks for it | the server is asked   |
 * | answering | "started"                             | asks for it | was said              |
 * | refusing  | "failed", "rejected", "unavailable"   | asks for it | back into the input   |
 */
type Server = 'unaware' | 'unsure' | 'answering' | 'refusing'

/** One attempt to get an answer to a message. */
export interface TextReply {
  /** The message's own id: the server answers it once, however often it is sent. */
  readonly id: string
  /** 1 for the first; a retry is a new record with the next number. */
  readonly attempt: number
  readonly value: string
  /** Goes with the words, or without any. The server knows photos by no id: said again, they are new ones. */
  readonly photo?: ReadyPhoto
  readonly buttonType: WsButtonType
  /** Who answers; a later choice is for later messages. */
  readonly modelId?: string
  /** Else it never lands in the input. */
  readonly isTyped: boolean
  readonly by?: SaidBy
  /** Sent as a question about a message that the server may have, not as a new one. */
  readonly isRepeat: boolean
  server: Server
  /** preparing: waits for the server to listen. sent: waits for the answer. failed: waits for the user. */
  stage: 'preparing' | 'sent' | 'failed'
  /** When the answer has to have begun. */
  deadline: number
  /** Only while sent: the role has begun to speak, without a word so far. */
  hasBegun: boolean
  /** Only while sent: the server is polled for the message's state. */
  isPolled: boolean
}

/** An attempt before anything has come of it. */
const FRESH = { stage: 'preparing', deadline: 0, hasBegun: false, isPolled: false } as const

type Words = Pick<TextReply, 'value'> &
  Partial<Pick<TextReply, 'photo' | 'buttonType' | 'modelId' | 'isTyped' | 'by'>>

export const firstAttempt = ({
  buttonType = WsButtonType.Conversation,
  isTyped = true,
  ...words
}: Words): TextReply => ({
  ...FRESH,
  ...words,
  buttonType,
  isTyped,
  id: uuid(),
  attempt: 1,
  isRepeat: false,
  server: 'unaware',
})

export const nextAttempt = (failed: TextReply): TextReply => ({
  ...failed,
  ...FRESH,
  attempt: failed.attempt + 1,
  isRepeat: failed.server !== 'unaware' && !failed.photo,
  server: failed.server === 'unaware' ? 'unaware' : 'unsure',
})

/** The role's words may be the answer. */
export const mayBeAnswered = ({ server }: TextReply) => server === 'unsure' || server === 'answering'

/**
 * Where a message belongs once nobody waits for its answer: into the input, or with the server, which is asked when in
 * doubt. Photos have no id to ask by: one that was sent is in doubt, one that has failed isn't.
 */
export function whereabouts({ isTyped, photo, server, stage, hasBegun }: TextReply) {
  if (!isTyped || server === 'answering') return 'said'
  if (photo ? stage !== 'sent' : server !== 'unsure') return 'unsaid'
  return hasBegun ? 'said' : 'inDoubt'
}

/** Whether the server speaks of this attempt. */
export const isAbout = (frame: DeviceTextStatusFrame, reply: TextReply | undefined): reply is TextReply =>
  frame.client_message_id === reply?.id && frame.client_attempt === reply?.attempt

/** The message for the first time. */
export const firstFrame = ({ value, photo, id, attempt }: TextReply, session_id: string): OutgoingFrame =>
  photo
    ? {
        type: 'device_image_text',
        text: value,
        image_text: photo.uploaded.imageText,
        images: [{ key: photo.uploaded.key }],
      }
    : { type: 'device_text', text: value, session_id, client_message_id: id, client_attempt: attempt }

/**
 * About a message that the server may have: answer it if that hasn't happened ("again"), only tell how it stands
 * ("status"), or speak the answer that was given once more ("voice").
 */
export const laterFrame = (
  reply: TextReply,
  session_id: string,
  wish: 'again' | 'status' | 'voice',
): OutgoingFrame => ({
  type: 'device_text_retry',
  text: reply.value,
  client_message_id: reply.id,
  client_attempt: reply.attempt,
  session_id,
  status_only: wish !== 'again',
  ...(wish === 'voice' && { replay_audio: true }),
  button_type: reply.buttonType,
  ...(reply.modelId && { chat_model_id: reply.modelId }),
})
